/*
 * Sets up a battle in which a test can lead a squad of heroes. The constructor registers the
 * managers, then changes the loaded hero table, squad settings and hero template in place, before
 * a squad is copied in. Enter supplies levels and a saved team, copies the squad and runs frames
 * for its factory. Squad and factory are first set there, so Member needs an earlier Enter.
 */
#include "tests/heroes/test_squad.h"

#include "engine/ui/panel.h"
#include "game/heroes/hero_collect_item.h"

namespace Varnholt {

constexpr const char* heroKey = "heroes/battle_hero";
constexpr int heroCount = 4;
constexpr Vec2 middleOfScreen{540, 960};
constexpr float stickReach = 100;

struct SavedTeam : HeroCollectionDataManagementService {
  HeroList team;
  HeroList GetTeamData() override { return team; }
};

TestSquad::TestSquad() {
  for (Ref<GameEvent>* event : {&events.onVictory, &events.onLoose, &events.onBattleStateChangeEvent})
    *event = NewAsset<GameEvent>();
  managers->Add<ServiceContainer>();
  managers->Add<GearManager>();
  managers->Add<HeroCollectionDB>();
  managers->Add<HeroCollectionManager>();

  auto& entries = GetAsset<HeroDataManager>("heroes").entries;
  // A copy, not a reference: the clear below would leave a reference to the first entry dangling.
  // The table must hold at least one entry here.
  const HeroDataEntry looks = entries.front();
  entries.clear();
  for (int id = 1; id <= heroCount; ++id) {
    entries.push_back({.id = id, .inGameRef = std::string(heroKey)});
    entries.back().heroVictoryRef = looks.heroVictoryRef, entries.back().cooldownIconRef = looks.cooldownIconRef;
    GameCharacterConfig& character = CacheGameConfigs::Get().characters.emplace_back();
    character.id = id, character.name = "Hero " + std::to_string(id);
  }
  auto& config = GetAsset<CharacterGroupConfig>("heroes/squad");
  config.speed = 5, config.returnSpeed = 8, config.scanRadius = 6;
  config.formationsData[2].distanceFromCenter = 1.5f;
  MakeKit();
  MakeJoystick();
  BuildGround();
}

// Finger state sits behind static calls and outlasts this object, so a stick still held would
// carry over into the next test.
TestSquad::~TestSquad() { Release(); }

void TestSquad::MakeKit() {
  Node& hero = GetAsset<Node>(heroKey);
  // TestHero takes the place of the template's own controller, because Member casts the heroes of
  // the factory to TestHero.
  Destroy(hero.Get<BaseHeroController>());
  model = hero.Add<TestHero>();
  Link<BaseHeroController>(*model, "heroCollectItem", hero.GetInChildren<HeroCollectItem>(true));
  model->heroClassTypes = {HeroClassType::Knight};
  Node* spark = &GetAsset<Node>("combat/box_impact");
  hero.Get<HeroAttackLogic>()->impactVfxPrefab = spark;
  for (Ref<BaseHeroSkill>* slot : {&model->skill1, &model->skill2, &model->skill3, &model->ultimateSkill}) {
    auto* skill = hero.Add<TestSkill>();
    skill->impactVfxPrefab = spark;
    *slot = skill;
  }
  model->ultimateSkill->isUltimateSkill = true;
  HeroSkillConfig& rows = *(model->heroSkillConfig = NewAsset<HeroSkillConfig>());
  for (SkillData* row : {&rows.skill1, &rows.skill2, &rows.skill3, &rows.ultimate})
    *row = {.timeCountdown = 10, .rateDamage = 2, .rangeAttack = 1};
}

void TestSquad::MakeJoystick() {
  Window::Resize({1080, 1920});
  const auto add = [](Node* parent, Vec2 size) {
    auto* area = NewNode("Element", parent)->Add<Rectangle>();
    area->SetSize(size);
    return area;
  };
  Node* canvas = NewNode("Canvas");
  canvas->Add<Rectangle>();
  canvas->Add<Canvas>();
  Node* field = add(canvas, {1080, 1920})->node;
  field->Add<Panel>();
  Rectangle* plate = add(field, {200, 200});
  joystick = field->Add<Joystick>();
  joystick->SetParts(plate, add(plate->node, {50, 50}), stickReach);
}

void TestSquad::Enter(std::initializer_list<int> team) {
  Map<int, HeroCollectionDB::Levels> levels;
  for (int id = 1; id <= heroCount; ++id) levels[id] = {stats};
  HeroCollectionDB::instance->Apply(levels, {}, {}, {{{{{{.timeCountdown = 10, .rateDamage = 3, .rangeAttack = 1}}}}}},
                                    {});
  auto saved = std::make_shared<SavedTeam>();
  for (int id : team) {
    auto hero = std::make_shared<HeroData>(id, "", 1, GameRarity::Common, 0, limitBreak, GameAwakening::None);
    // An id of 0 becomes a null entry instead of being skipped, so the others keep their places:
    // Enter({1, 0, 2}) puts hero 2 at index 2.
    saved->team.push_back(id ? hero : nullptr);
  }
  ServiceContainer::instance->heroCollectionDataManagementService = saved;

  Copy(GetAsset<Node>("heroes/squad"));
  squad = CharacterGroupController::instance;
  factory = &squad->GetBattleHeroFactory();
  squad->CheckAndShowAllHero();
  // Stops waiting after 200 frames, so a factory that never gets ready can't hang the run.
  for (int i = 0; i < 200 && !squad->IsFactoryInited(); ++i) Frame();
  squad->ToggleAttackChecker(true);
  Frame();
}

void TestSquad::Steer(Vec2 axes) {
  // The first call presses in the middle and runs a frame, so that the stick is held before the
  // finger moves; later calls only move it. Axes of {0.5, 0} put the finger at (590, 960).
  if (!joystick->IsHeld()) Fingers::Press(0, middleOfScreen), Frame();
  Fingers::Move(0, middleOfScreen + axes * stickReach);
}

}  // namespace Varnholt
