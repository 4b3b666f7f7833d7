/*
 * Gives players new pieces of gear and settles which ones a sync may keep. Both public ways to
 * make a piece choose a model, by its id or by chance within a rarity, and hand it to the same
 * function, which stores the piece as JSON in its own row. KeepGears notes in gears_gone what a
 * player no longer has, and ValidateGears leaves out what is noted there.
 */
#include "server/gears.h"

#include <unordered_set>

#include "server/content.h"
#include "server/handlers.h"

namespace Server {

static PlayerGearViewModel NewGear(Call& call, const GearModel& model) {
  PlayerGearViewModel gear;
  gear.gearId = model.id;
  gear.level = 1;
  gear.iconName = model.iconName;
  gear.rarity = model.initialRarity;
  // Merge rarities count in hundreds: an initial rarity of 2 starts at 200.
  gear.mergeRarity = GearMergeRarity(int(model.initialRarity) * 100);
  gear.commonBuffId = model.commonBuffId;
  gear.rareBuffId = model.rareBuffId;
  gear.epicBuffId = model.epicBuffId;
  gear.legendaryBuffId = model.legendaryBuffId;
  gear.mythicBuffId = model.mythicBuffId;
  gear.gearSetId = model.gearSetId;
  // The database chooses the id, and the JSON has to contain it: hence an empty row first, then
  // its content. No other insert may come between this one and LastId.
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
  if (models.empty()) throw Refusal("There is no such gear");
  return NewGear(call, *models[size_t(call.random.Below(int(models.size())))]);
}

std::vector<PlayerGearViewModel> ValidateGears(Call& call, const ValidateGearsCommand& command) {
  PlayerGears gears;
  // Ids that are unknown, gone or somebody else's are passed over without an error, so the answer
  // can be shorter than the question.
  for (int id : command.playerGearIds)
    if (auto content = call.data.Text("SELECT content FROM gears WHERE id = ?1 AND player = ?2 AND NOT EXISTS "
                                      "(SELECT 1 FROM gears_gone WHERE id = ?1 AND player = ?2)",
                                      id, call.player))
      gears.push_back(FromJson<PlayerGearViewModel>(*content));
  return gears;
}

PlayerGears KeepGears(Call& call, const PlayerGears& before, PlayerGears after) {
  // If the player had 1 and 2 and now sends 1 and 7, 2 is noted as gone and 7 stays unless it was
  // noted earlier. When an old change brings 2 back, it is no longer among those before, and its
  // note removes it.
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
