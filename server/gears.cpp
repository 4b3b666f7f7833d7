/// Pieces of gear are made here, so that each has an id that no other has.
#include "server/gears.h"

#include <unordered_set>

#include "server/content.h"

namespace Server {

constexpr size_t mostAtOnce = 1000;

static PlayerGearViewModel NewGear(const GearModel& model) {
  PlayerGearViewModel gear;
  gear.gearId = model.id;
  gear.level = 1;
  gear.iconName = model.iconName;
  gear.rarity = model.initialRarity;
  gear.mergeRarity = GearMergeRarity(int(model.initialRarity) * 100);
  gear.commonBuffId = model.commonBuffId;
  gear.rareBuffId = model.rareBuffId;
  gear.epicBuffId = model.epicBuffId;
  gear.legendaryBuffId = model.legendaryBuffId;
  gear.mythicBuffId = model.mythicBuffId;
  gear.gearSetId = model.gearSetId;
  return gear;
}

PlayerGears CreateGears(Call& call, const CreateGearsCommand& command) {
  if (command.gearIds.size() > mostAtOnce) throw Refusal{"Too many at once"};
  PlayerGears gears;
  for (int id : command.gearIds) {
    auto model = call.content.gears.find(id);
    if (model == call.content.gears.end()) throw Refusal{"There is no gear " + std::to_string(id)};
    PlayerGearViewModel& gear = gears.emplace_back(NewGear(model->second));
    call.data.Do("INSERT INTO gears(player, content) VALUES(?, '')", call.player);
    gear.id = int(call.data.LastId());
    call.data.Do("UPDATE gears SET content = ? WHERE id = ?", ToJson(gear), gear.id);
  }
  return gears;
}

PlayerGears ValidateGears(Call& call, const ValidateGearsCommand& command) {
  PlayerGears gears;
  for (int id : command.playerGearIds)
    if (auto content = call.data.Text("SELECT content FROM gears WHERE id = ? AND player = ? AND NOT EXISTS "
                                      "(SELECT 1 FROM gears_gone WHERE gears_gone.id = gears.id AND player = ?)",
                                      id, call.player, call.player))
      gears.push_back(FromJson<PlayerGearViewModel>(*content));
  return gears;
}

PlayerGears KeepGears(Call& call, const PlayerGears& before, PlayerGears after) {
  std::unordered_set<int> held, had;
  for (const auto& gear : after) held.insert(gear.id);
  for (const auto& gear : before)
    if (had.insert(gear.id); !held.contains(gear.id))
      call.data.Do("INSERT OR IGNORE INTO gears_gone(player, id) VALUES(?, ?)", call.player, gear.id);
  std::erase_if(after, [&](const auto& gear) {
    return !had.contains(gear.id) &&
           call.data.Number("SELECT 1 FROM gears_gone WHERE player = ? AND id = ?", call.player, gear.id);
  });
  return after;
}

}  // namespace Server
