/*
 * Keeps what was drawn from a chest as notes until it is paid for. `Draw` tops the notes up from
 * the backend until there are enough and returns their contents, but leaves the notes in place.
 * `Grant` takes them away one by one and hands out the rewards. Nothing is cached here: each
 * function reads the notes anew.
 */
#include "game/economy/rewards/unpaid_draws.h"

#include "engine/data/guid.h"
#include "engine/data/json.h"
#include "game/backend/qov_app.h"
#include "game/backend/services/shop_service.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/economy/chest_data_manager.h"

namespace Varnholt {

namespace UnpaidClaims = Qov::UnpaidClaims;

// Chest 1 gives "draw/1/". The last slash keeps that from being the beginning of "draw/10/" as
// well.
static std::string ClaimsOf(ChestType chest) { return "draw/" + std::to_string(int(chest)) + "/"; }

struct NotedDraw {
  std::string claim;
  GameResource draw;
};

/// Without those that are damaged.
static std::vector<NotedDraw> NotedFor(ChestType chest) {
  std::vector<NotedDraw> noted;
  for (const auto& [claim, draw] : UnpaidClaims::OfKind(ClaimsOf(chest))) {
    try {
      noted.push_back({claim, FromJson<GameResource>(draw)});
    } catch (const DataError&) {
    }
  }
  return noted;
}

static void Keep(ChestType chest, const std::vector<GameResource>& draws) {
  UnpaidClaims::Notes notes;
  // A fresh id for each draw, so two equal draws get two notes and neither overwrites the other.
  for (const GameResource& draw : draws) notes[ClaimsOf(chest) + TextForm<Guid>::ToText(Guid::New())] = ToJson(draw);
  if (!notes.IsEmpty()) UnpaidClaims::Note(notes).Forget();
}

int UnpaidDraws::Count(ChestType chest) { return int(NotedFor(chest).size()); }

Task<ProcessRewardResult> UnpaidDraws::Draw(ChestType chest, int amount) {
  for (int missing; (missing = amount - Count(chest)) > 0;) {
    const int lost = Qov::ShopService::UnansweredBoxes(int(chest));  // they have counted towards the guarantee
    // Unanswered boxes are asked for first, in their own number. With 6 missing and 2 lost this
    // round asks for 2, and the loop then counts again and asks for the rest. Any surplus stays
    // noted for the next time.
    const GameResource box{ItemCategory::Gacha, int(chest), lost ? lost : missing};
    const ProcessRewardResult drawn = co_await ChestDataManager::Instance()->PreprocessListReward({box}, false);
    // Kept before the check, so rewards that came with a failure are noted too. A round that
    // brings nothing must end the loop, or it would ask forever.
    Keep(chest, drawn.rewards);
    if (!drawn.isSuccess || drawn.rewards.empty()) co_return ProcessRewardResult{.isSuccess = false};
  }
  ProcessRewardResult result;
  for (NotedDraw& noted : NotedFor(chest))
    if (std::ssize(result.rewards) < amount) result.rewards.push_back(std::move(noted.draw));
  co_return result;
}

void UnpaidDraws::Grant(ChestType chest, const std::vector<GameResource>& draws, const GameResource& price,
                        const std::string& gain) {
  std::vector<NotedDraw> noted = NotedFor(chest);
  for (const GameResource& draw : draws) {
    // A draw doesn't carry its claim, so its note is found by equal JSON. Equal draws are
    // interchangeable, and erasing the match lets the second of two find the other note.
    auto isThis = [&, json = ToJson(draw)](const NotedDraw& one) { return ToJson(one.draw) == json; };
    const auto found = std::ranges::find_if(noted, isThis);
    const std::string claim = found == noted.end() ? "" : found->claim;
    if (!claim.empty()) UnpaidClaims::Take(claim), noted.erase(found);
    const Qov::GainFor theDraw(gain.empty() ? claim : gain);
    Qov::NamedGains::Note(*Qov::QovApp::Instance().profile, Qov::GainFor::Name(), price.id, -price.amount);
    ChestDataManager::Instance()->HandleRewards({draw}, "gacha_result_scene", "open_chest");
  }
}

}  // namespace Varnholt
