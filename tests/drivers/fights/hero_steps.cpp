// Heroes tried on dummies, in whatever fight the scene holds.
#include "engine/files/files.h"
#include "engine/graphics/textures/image.h"
#include "engine/scenes/lookup.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/data/saves/core_data.h"
#include "game/gear/sets/gear_sub_effect.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "tests/drivers/choice.h"
#include "tests/drivers/testbed.h"
#include "tests/trials/dummies.h"
#include "tests/trials/hero_cheats.h"

namespace Varnholt {

// Limits each single wait in these steps, not a step as a whole: one that awaits the fight and
// then a task may take twice as long.
constexpr double longestOrder = 30;  // seconds

static void AwaitFight(Testbed& game) {
  auto begins = [] { return BattleController::instance && BattleController::IsGamePlaying(); };
  if (!game.RunUntil(begins, longestOrder)) throw Problem("no fight begins");
}

// Holds the task by value, so it lives for as long as the frames run that bring it to its end. The
// frames after it let the scene go on once before the next step looks at it.
static void Await(Testbed& game, Task<> task) {
  if (!game.RunUntil([&] { return task.IsDone(); }, longestOrder)) throw Problem("it never ends");
  game.RunFrames();
}

// Turns the names into ids before it waits for the fight, and changes the squad only once the
// fight is on. Free will is taken away last, when the new heroes are there.
static void BringHeroes(Testbed& game, const std::string& names, int level) {
  std::vector<int> ids;
  const std::vector<std::string> known = TrialSquad::Names();
  for (const std::string& name : WordsOf(names))
    ids.push_back(TrialSquad::IdOf(Chosen(known, std::identity(), name, "hero")));
  AwaitFight(game);
  Await(game, TrialSquad::Bring(ids, level));
  TrialSquad::SetFreeWill(false);
}
static const StepForm heroSteps[] = {
    {"heroes NAMES level N", "the squad is just these, and strikes only when told to: heroes ice_bear tesla",
     [](Testbed& game, const Step& step) { BringHeroes(game, step.texts[0], int(step.numbers[0])); }},
    {"heroes NAMES", "at level 1", [](Testbed& game, const Step& step) { BringHeroes(game, step.texts[0], 1); }},
};

static const StepForm dummiesStep("dummies HOW", "Row, Ring, Ranks, Walker, Striker or Shield",
                                  [](Testbed& game, const Step& step) {
                                    // The word is resolved before the wait for the fight.
                                    const auto set = Chosen<DummySet>(step.texts[0], "set of dummies");
                                    AwaitFight(game);
                                    Await(game, Dummies::InstanceSafe()->Place(set));
                                    game.RunFor(0.3);  // they are noticed
                                  });

// Serves both forms below. "foes harpy 3 level 8" brings the numbers 3 and 8; "foes harpy 3"
// brings only the 3, and the level falls back to 1.
static void SendFoes(Testbed& game, const Step& step) {
  AwaitFight(game);
  const int level = step.numbers.size() > 1 ? int(step.numbers[1]) : 1;
  Await(game, Dummies::InstanceSafe()->SendFoes("monsters/" + step.texts[0], int(step.numbers[0]), level));
}
static const StepForm foesSteps[] = {
    {"foes KIND N level N", "so many monsters of that kind come from ahead: foes harpy 3 level 8", SendFoes},
    {"foes KIND N", "at level 1", SendFoes},
};

static const StepForm buildingStep(
    "building KIND N metres level N", "it stands so far ahead of the squad: building sand_shaman 8 metres level 20",
    [](Testbed& game, const Step& step) {
      AwaitFight(game);
      // Measured from the centre of the squad, not from its first hero.
      const Vec3 place = Flat(BattleController::instance->GetHeroesCenterPoint()) + forward * float(step.numbers[0]);
      auto* building = Copy(GetAsset<Node>("buildings/" + step.texts[0]), place, Quat(1, 0, 0, 0))->Get<BaseBuilding>();
      // The copy already carries its buildingId from the asset; only the level comes from the
      // step.
      building->Init(1, building->buildingId, int(step.numbers[1]));
    });

/// A boss can't be frozen before it has come in.
static bool FreezeAll(float seconds) {
  // Starts true, so a scene without monsters counts as frozen and the step ends at once.
  bool areFrozen = true;
  for (BaseMonster* monster : FindAll<BaseMonster>(false)) {
    // The dead and those without a freeze component don't count, or the wait could never end.
    if (monster->IsDead() || !monster->freezeComponent) continue;
    monster->freezeComponent->Freeze(seconds);
    // One monster that didn't take the frost makes the whole answer false. The step then asks
    // again, and each try calls Freeze anew on all the others too.
    areFrozen &= monster->IsFrozen();
  }
  return areFrozen;
}
static const StepForm freezeStep("freeze SECONDS", "every monster there is, also bosses for so long",
                                 [](Testbed& game, const Step& step) {
                                   if (!game.RunUntil([&] { return FreezeAll(float(step.numbers[0])); }, longestOrder))
                                     throw Problem("somebody can't be frozen");
                                 });

static const StepForm castStep("cast N", "each hero at once: 0 is the normal attack, 4 the ultimate",
                               [](Testbed&, const Step& step) {
                                 CoreData::Instance()->globalData.isOffUltimateBanner = true;
                                 // Goes through a copy of the list, so a skill that changes the
                                 // list while it is used can't upset the loop. The number is held
                                 // between 0 and 4: 7 casts 4, and -1 casts 0.
                                 for (const auto& hero : std::vector(BattleController::ListHeroesAll()))
                                   UseAtOnce(*hero, std::clamp(int(step.numbers[0]), 0, 4));
                               });

/// Chance is what a picture can't wait for.
static void WearSet(const std::string& name, bool isSure) {
  // Adds the effect to each hero through the manager and, when it has to be sure, sets its chances
  // to 1 by the names of their fields.
  GearSubEffectManager& sets = *GearSubEffectManager::Instance();
  for (const auto& hero : BattleController::ListHeroesAll()) {
    GearSubEffect* effect = sets.AddEffect(name, hero.Get());
    if (!effect) throw Problem("no set of gear has the effect " + name);
    // An effect may have one of these fields, both or neither; a missing one is skipped. The cast
    // to void pointer yields the address of the whole object, which is what a field found through
    // its actual type is looked up in. Both fields have to be floats, since the write goes through
    // a float pointer.
    for (const char* chance : {"rate", "rateActiveEffect"})
      if (const Field* field = isSure ? TypeOf(*effect).FindField(chance) : nullptr)
        *static_cast<float*>(field->In(dynamic_cast<void*>(effect))) = 1;
  }
}
static const StepForm wearSteps[] = {
    {"wear SET surely", "every hero has the effect of that set of gear, and never misses a chance: wear tsunami surely",
     [](Testbed&, const Step& step) { WearSet(step.texts[0], true); }},
    {"wear SET", "with the chances that it has", [](Testbed&, const Step& step) { WearSet(step.texts[0], false); }},
};

static const StepForm freeWillStep("at will", "from now on the squad fights by itself",
                                   [](Testbed&, const Step&) { TrialSquad::SetFreeWill(true); });

// ---- motion on one picture

constexpr int filmColumns = 4;

/// The middle of the screen, as wide as high: there the squad stands.
static Image MiddleOfScreen(Testbed& game, const std::string& file) {
  // The picture goes through the file: it is written there, read back and decoded, so whatever the
  // file held before is lost.
  if (!game.TakePicture(file)) throw Problem("the picture can't be written");
  const std::string png = Files::Read(file).value();
  Image screen = DecodeImage(std::as_bytes(std::span(png)));
  // A screen of 1920 by 1080 gives a side of 1080, cut out from (420, 0).
  const int side = std::min(screen.size.x, screen.size.y);
  const Int2 from = (screen.size - Int2(side)) / 2;
  Image middle{Int2(side), std::vector<uint8_t>(size_t(side) * size_t(side) * 4)};
  // Row takes whole lines, and a pixel has four bytes, hence 4 times the left edge.
  for (int y = 0; y < side; ++y) std::copy_n(screen.Row(from.y + y) + 4 * from.x, middle.RowSize(), middle.Row(y));
  return middle;
}

// Each shot uses the file of the final sheet for its own picture, and the sheet replaces the last
// of them at the end. A run that breaks off midway leaves a single shot there.
static void Film(Testbed& game, const Step& step) {
  const std::string& file = step.texts[0];
  const int count = int(step.numbers[0]);
  Image sheet;
  for (int i = 0; i < count; ++i) {
    Image shot = MiddleOfScreen(game, file);
    const int side = shot.size.x;
    if (sheet.IsEmpty()) {
      // Six pictures make 4 columns and (6 + 3) / 4 = 2 rows; three make 3 columns and one row.
      // The size comes from the first shot, so the screen must keep its size while filming. Tiles
      // left over stay zero.
      sheet.size = Int2(std::min(count, filmColumns), (count + filmColumns - 1) / filmColumns) * side;
      sheet.pixels.resize(sheet.RowSize() * size_t(sheet.size.y));
    }
    // Picture 5, counted from 0, lands in row 1 and column 1: with a side of 1080 its corner is at
    // (1080, 1080).
    for (int y = 0; y < side; ++y)
      std::copy_n(shot.Row(y), shot.RowSize(), sheet.Row(i / filmColumns * side + y) + 4 * (i % filmColumns * side));
    game.RunFor(step.numbers[1]);
  }
  const std::vector<std::byte> png = EncodePng(sheet);
  if (!Files::Write(file, {reinterpret_cast<const char*>(png.data()), png.size()}))
    throw Problem("the picture can't be written");
}
static const StepForm filmStep("film FILE N pictures SECONDS", "one file: a picture, so long a pause, the next one",
                               Film);

}  // namespace Varnholt
