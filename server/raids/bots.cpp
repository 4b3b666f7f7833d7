/// Islanders whom content tools have brought. They have a base, and no heroes.
#include "engine/data/numbers.h"
#include "server/net/handlers.h"
#include "server/players/accounts.h"
#include "server/players/profile.h"
#include "server/raids/islands.h"

namespace Server {

// Used for new bots and changed ones alike. It starts from a new profile, so what the command does
// not carry goes back to its default. The copy gets the player's id, because GetBots returns it as
// stored here.
static void Settle(Call& call, SetupBotProfileCommand bot) {
  bot.id = int(call.player);
  VnUserProfile profile = NewProfile(call.content);
  profile.initialized = true;
  profile.nickName = bot.nickName;
  if (bot.avatarId) profile.avatarId = bot.avatarId;
  profile.mapType = bot.mapType;
  profile.castleLevel = bot.castleLevel;
  profile.themeId = bot.themeId;
  profile.moduleDatas = bot.moduleDatas;
  profile.bridgePositions = bot.bridgePositions;
  profile.buildings = bot.buildings;
  Profile(call.data, call.player).SetAll(profile);
  call.data.Do("UPDATE players SET is_islander = 1 WHERE id = ?", call.player);
  KeepBase(call);
  // Must follow KeepBase, which writes the computed power that mmr replaces. Negative powers mark
  // bases that cannot be raided: the condition preserves such a mark, and max keeps a negative mmr
  // from looking like one.
  call.data.Do("UPDATE players SET base_power = max(?, 0) WHERE id = ? AND base_power >= 0", bot.mmr, call.player);
  // This row also keeps SettleIslanders from removing the bot at the next start.
  call.data.Do("INSERT OR REPLACE INTO bots(player, content) VALUES(?, ?)", call.player, ToJson(bot));
}

void CreateBot(Call& call, const SetupBotProfileCommand& bot) {
  // With an id from the call, a repeated request finds the bot already made; without one, each
  // request makes another.
  const std::string id = call.id.empty() ? TextForm<Guid>::ToText(Guid::New()) : call.id;
  if (FindPlayer(call, "bot", id)) return;  // the answer was lost
  CreatePlayer(call, "bot", id);
  Settle(call, bot);
}

void UpdateBot(Call& call, const SetupBotProfileCommand& command) {
  // A part that is no number becomes 0 and has to pass the same lookup, which admits bots and no
  // other players.
  const int64_t id = TextToNumber<int64_t>(call.part).value_or(0);
  if (!call.data.Number("SELECT 1 FROM bots WHERE player = ?", id)) throw Refusal(ServiceError::UserNotFound);
  // Settle and KeepBase work on the call's player, so the call acts as the bot from here on.
  call.player = id;
  SetupBotProfileCommand bot = command;
  // Read before Settle replaces the profile.
  if (!bot.nickName) bot.nickName = Profile(call.data, id).Get(&VnUserProfile::nickName);
  Settle(call, std::move(bot));
}

Json GetBots(Call& call) {
  // The stored texts are JSON already and are joined without parsing; with no bots the answer is
  // [].
  std::string bots;
  for (Rows rows = call.data.Find("SELECT content FROM bots ORDER BY player"); rows.Next();)
    bots += (bots.empty() ? "" : ",") + rows.Text(0);
  return {"[" + bots + "]"};
}

}  // namespace Server
