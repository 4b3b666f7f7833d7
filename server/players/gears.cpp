/*
 * Gives out gear and keeps what a player holds of it. A new piece gets a row of its own in
 * `gears`, where ValidateGears reads it back; the pieces that a sync brings are kept in the
 * `gears` member of the profile. SentGears first turns a request into JSON pieces, then KeepGears
 * applies them and marks in `gears_gone` what left. LetReturn lifts such marks, so it has to run
 * before KeepGears when both belong to one upload.
 */
#include "server/players/gears.h"

#include <unordered_set>

#include "game/data/profile/sync_list.h"
#include "server/content/content.h"
#include "server/net/allowances.h"
#include "server/net/handlers.h"
#include "server/players/profile.h"

namespace Server {

static PlayerGearViewModel NewGear(Call& call, const GearModel& model) {
  call.allowances.Expect(Allowance::Gears, std::to_string(call.player), call.now);
  PlayerGearViewModel gear;
  gear.gearId = model.id;
  gear.level = 1;
  gear.iconName = model.iconName;
  gear.rarity = model.initialRarity;
  // A fresh piece starts at the round hundred of its rarity: a rarity of 2 gives a merge rarity of
  // 200.
  gear.mergeRarity = GearMergeRarity(int(model.initialRarity) * 100);
  gear.commonBuffId = model.commonBuffId;
  gear.rareBuffId = model.rareBuffId;
  gear.epicBuffId = model.epicBuffId;
  gear.legendaryBuffId = model.legendaryBuffId;
  gear.mythicBuffId = model.mythicBuffId;
  gear.gearSetId = model.gearSetId;
  // The id is part of the kept JSON but comes from the database, so the row goes in empty and is
  // filled once its id is known.
  call.data.Do("INSERT INTO gears(player, content) VALUES(?, '')", call.player);
  gear.id = int(call.data.LastId());
  call.data.Do("UPDATE gears SET content = ? WHERE id = ?", ToJson(gear), gear.id);
  return gear;
}

PlayerGearViewModel NewGear(Call& call, int modelId) {
  for (const GearModel& model : call.content.gears)
    if (model.id == modelId) return NewGear(call, model);
  throw Refusal("There is no gear " + std::to_string(modelId));
}

PlayerGearViewModel NewGear(Call& call, GameRarity rarity) {
  std::vector<const GearModel*> models;
  for (const GearModel& model : call.content.gears)
    if (model.initialRarity == rarity) models.push_back(&model);
  // Below picks an index under the number of models, so an empty choice has to be turned away
  // first.
  if (models.empty()) throw Refusal("There is no such gear");
  return NewGear(call, *models[size_t(call.random.Below(int(models.size())))]);
}

// Ids that are unknown, belong to somebody else or are marked as gone are left out without an
// error, so the answer can be shorter than the question.
std::vector<PlayerGearViewModel> ValidateGears(Call& call, const ValidateGearsCommand& command) {
  PlayerGears gears;
  for (int id : command.playerGearIds)
    if (auto content = call.data.Text("SELECT content FROM gears WHERE id = ?1 AND player = ?2 AND NOT EXISTS "
                                      "(SELECT 1 FROM gears_gone WHERE id = ?1 AND player = ?2)",
                                      id, call.player))
      gears.push_back(FromJson<PlayerGearViewModel>(*content));
  return gears;
}

SentGears::SentGears(const PlayerGears& all) : isAll(true) {
  for (const PlayerGearViewModel& gear : all) pieces.push_back(ToJson(gear));
}

SentGears::SentGears(const Value& change) {
  // An empty list sets isAll and so clears all gear, while null leaves the object empty with isAll
  // false, which takes nothing away.
  if (change.IsList()) {
    PlayerGears all;
    FromValue(TypeOf<PlayerGears>(), &all, change);
    *this = SentGears(all);
  } else if (!change.IsNull()) {
    SyncListDto<PlayerGearViewModel> changes;
    FromValue(TypeOf<SyncListDto<PlayerGearViewModel>>(), &changes, change);
    for (const PlayerGearViewModel& gear : changes.deleteValues) gone.push_back(std::to_string(gear.id));
    for (const auto* changed : {&changes.insertValues, &changes.updateValues})
      for (const PlayerGearViewModel& gear : *changed) pieces.push_back(ToJson(gear));
  }
  ExpectAtMost(gone.size() + pieces.size(), mostEntries);
}

void LetReturn(Call& call, const Value& gearUses) {
  std::vector<PlayerGearUse> uses;
  Merge(uses, gearUses);
  for (const PlayerGearUse& use : uses)
    if (use.into == PlayerGearUse::takenBack)
      call.data.Do("DELETE FROM gears_gone WHERE player = ? AND id = ?", call.player, use.id);
}

void KeepGears(Call& call, const SentGears& sent) {
  Profile(call.data, call.player).Edit(&VnUserProfile::gears, "[]", [&](Pieces& held) {
    const size_t before = held.Size();
    std::unordered_set<std::string> left;
    auto leave = [&](std::string_view id) {
      if (held.Remove(id)) left.emplace(id);
    };
    for (const std::string& id : sent.gone) leave(id);
    if (sent.isAll) {
      std::unordered_set<std::string_view> stay;
      for (const std::string& piece : sent.pieces) stay.insert(Pieces::KeyOf(piece));
      for (std::string_view id : held.Keys())
        if (!stay.contains(id)) leave(id);
    }
    for (const std::string& piece : sent.pieces) {
      const std::string id(Pieces::KeyOf(piece));
      // A piece gets in when it is still held, when it left in this very call, or when no mark
      // says that it is gone. With 7 in both `gone` and `pieces`, 7 is removed, then erased from
      // `left` and set again, so it gets no mark.
      if (held.Has(id) || left.erase(id) ||
          !call.data.Number("SELECT 1 FROM gears_gone WHERE player = ? AND id = ?", call.player, id))
        held.Set(piece);
    }
    for (const std::string& id : left)
      call.data.Do("INSERT OR IGNORE INTO gears_gone(player, id) VALUES(?, ?)", call.player, id);
    ExpectAtMost(held.Size(), std::max(mostEntries, before));  // who had more before there was a bound may scrap them
  });
}

}  // namespace Server
