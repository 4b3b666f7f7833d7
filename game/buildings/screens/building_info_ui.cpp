/*
 * Shows the castle's figures and carries out its upgrade. InitPanel picks between plain figures
 * and a comparison with the next level, both written into the same labels. UpgradeCastle checks
 * the wallet, takes the price, writes the new level into the profile and raises the island, then
 * redraws the texts and starts the celebration. Texts, prices and effects read the level from the
 * profile, so it has to change before they are refreshed.
 */
#include "game/buildings/screens/building_info_ui.h"

#include "engine/format/number.h"
#include "engine/particles/particles.h"
#include "engine/tweens/tween.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/buildings/base_building.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/screens/build_map_ui.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/helpers/extensions.h"
#include "game/core/motion/ui_text_float_effect.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/service_container.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/map/module.h"
#include "game/map/pvp_map_manager.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

// From this level on no upgrade is offered or carried out.
constexpr int highestCastle = 50;
constexpr float rippleSpeed = 26;  // metres a second
constexpr float pictureGrows = 1.35f, pictureTime = 0.18f;
constexpr float statLine = 76;  // between two gains, in units
constexpr Color gain = Color::Hex(0xb6ff5c);

int CastleLevel() { return QovApp::Instance().profile->castleLevel; }

// Expects the castle's entry, and a config for the level asked, to exist.
const BuildingConfig& CastleAt(int level) {
  return *ServiceContainer::instance->GetEntryById(castleId)->NearestLevel(level);
}

const BuildingUpgradeLevelConfigModel& NextPrice() {
  return CacheGameConfigs::Get().GetBuildingUpgradeLevelConfig(CastleLevel() + 1);
}

// 100 and 120 give "100 (+20)" with the gain coloured; if next is equal or lower, only the present
// value is written.
std::string WithGain(int now, int next) {
  return std::to_string(now) + (next > now ? Format(" <color=#b6ff5c>(+{0})</color>", {next - now}) : "");
}

// {10, 8} against {12, 8} gives "10 (+2) / 8". The two lists are matched by index, so next needs
// at least as many entries as now.
std::string SpacePoints(const BuildingConfig& now, const BuildingConfig& next) {
  std::string text;
  for (size_t i = 0; i < now.listModuleSpacePoints.size(); ++i)
    text += (i > 0 ? " / " : "") + WithGain(now.listModuleSpacePoints[i], next.listModuleSpacePoints[i]);
  return text;
}

}  // namespace

void BuildingInfoUI::OnWake() {
  // The burst belongs to the island and not to the panel, so it moves under the map's node; the
  // map manager has to exist by now.
  fireworks->node->SetParent(PvPMapManager::Instance()->node, false);
  closeButton->clicked.Add(this, &BuildingInfoUI::ClosePanel);
  upgradeButton->clicked.Add(this, &BuildingInfoUI::UpgradeCastle);
  EventDispatcher::RegisterListener(EventID::UpdateCurrencyText, this, &BuildingInfoUI::OnCurrencyUpdate);
}

void BuildingInfoUI::InitPanel(bool isShown, const BuildingDataEntry& kind, bool isLevelUp) {
  TogglePanel(isShown);
  levelUpGroup->SetActive(isLevelUp);
  infoGroup->SetActive(!isLevelUp);
  buildingName->SetText(kind.ShownName());
  // Has to follow the two group switches above, because UpdateUpgradeText turns them round again
  // when the castle is at its highest level.
  isLevelUp ? UpdateUpgradeText() : UpdateInfoText();
  OnLevelUpdate();
  OnCurrencyUpdate();
  LoadIcon(kind);
}

Task<> BuildingInfoUI::LoadIcon(const BuildingDataEntry& kind) {
  const Ref<Sprite> picture = co_await Extensions::LoadIcon(kind.sprite);
  // The panel may be gone by the time the picture has loaded.
  if (IsAlive()) buildingIcon->SetSprite(picture);
}

void BuildingInfoUI::OfferNextLevel() {
  if (!PlacementSystem::instance->canUpdate) return;
  PlacementSystem::instance->PlaceStructure(true);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_castle_upgrade_click);
  InitPanel(true, *ServiceContainer::instance->GetEntryById(castleId), true);
}

void BuildingInfoUI::ClosePanel() {
  TogglePanel(false);
  PlacementSystem::instance->RefreshBuildingOverlay();
}

void BuildingInfoUI::TogglePanel(bool isShown) {
  node->SetActive(isShown);
  // The map's own buttons are out of the way while the panel is open and return when it closes.
  BuildMapUI::instance->ToggleButtonGroup(!isShown);
}

// ---- what it tells

void BuildingInfoUI::UpdateInfoText() {
  const BuildingConfig& castle = CastleAt(CastleLevel());
  hpText->SetText(std::to_string(castle.health));
  // Set against itself the castle has no gains, so this writes the plain numbers.
  spacePointsText->SetText(SpacePoints(castle, castle));
  spawnInfoText->SetText(Localized("CASTLE_UNITS", {castle.unitSpawnNo, castle.unitSpawnInterval}));
}

void BuildingInfoUI::UpdateUpgradeText() {
  // At level 50 there is no next level to offer, so the panel falls back to the plain figures.
  if (CastleLevel() >= highestCastle) {
    levelUpGroup->SetActive(false);
    infoGroup->SetActive(true);
    return UpdateInfoText();
  }
  const BuildingConfig &now = CastleAt(CastleLevel()), &next = CastleAt(CastleLevel() + 1);
  hpText->SetText(WithGain(now.health, next.health));
  spacePointsText->SetText(SpacePoints(now, next));
  // Only the number of units carries a gain; the interval shown is the present level's.
  spawnInfoText->SetText(
      Localized("CASTLE_UNITS", {WithGain(now.unitSpawnNo, next.unitSpawnNo), now.unitSpawnInterval}));
}

void BuildingInfoUI::OnLevelUpdate() {
  const int level = CastleLevel();
  const bool canRise = level < highestCastle;
  buildingLevel->SetText(Localized("LEVEL", {level}));
  currentLevel->SetText(Localized("LEVEL", {level}));
  nextLevel->SetText(Localized("LEVEL", {level + 1}));
  txtBuildingPower->SetText(std::to_string(CastleAt(level).power));
  arrow->SetActive(canRise);
  nextLevel->node->SetActive(canRise);
  upgradeButton->SetInteractable(canRise);
  // Posted whenever the panel is set up, not just after an upgrade.
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
}

void BuildingInfoUI::OnCurrencyUpdate() {
  UpdateCurrencyText(*goldCost, CurrencyType::Coin, NextPrice().gold);
  UpdateCurrencyText(*woodCost, CurrencyType::Wood, NextPrice().wood);
}

void BuildingInfoUI::UpdateCurrencyText(Label& costText, CurrencyType type, int required) {
  // 80 held of 100 gives "80 / 100" with the 80 marked; holding exactly the price is enough and
  // stays unmarked.
  const int held = CurrencyManager::Instance()->GetCurrencyAmount(type);
  const std::string amount = std::to_string(held);
  costText.SetText((held < required ? SpriteDataManager::MarkAsTooLittle(amount) : amount) + " / " +
                   std::to_string(required));
}

// ---- the next level

void BuildingInfoUI::UpgradeCastle() {
  // Asked here as well, since the method is public and can be called without the button.
  if (CastleLevel() >= highestCastle) return;
  CoreAnalytic::SafeLogEvent(false, EventName::bc_castle_level_up_click);
  const CurrencyManager& wallet = *CurrencyManager::Instance();
  // Read before the level rises: NextPrice goes by the profile and would afterwards give the price
  // of the level after this one.
  const int gold = NextPrice().gold, wood = NextPrice().wood;
  const bool hasGold = wallet.GetCurrencyAmount(CurrencyType::Coin) >= gold;
  // Gold is looked at first: the flag passed on is false when gold falls short, and true when only
  // the wood does.
  if (!hasGold || wallet.GetCurrencyAmount(CurrencyType::Wood) < wood)
    return BuildMapUI::ReportLackOfResources(hasGold);
  const std::vector<GameResource> price = {{ItemCategory::Currency, int(CurrencyType::Coin), gold},
                                           {ItemCategory::Currency, int(CurrencyType::Wood), wood}};
  // Lives to the end of the method, so it spans both the payment and the raising of the island.
  const Qov::GainFor castle("castle");
  // If the payment is refused the level stays as it was, because the profile is written only after
  // it.
  if (!CurrencyManager::Instance()->RemoveListCurrency(price, "castle", "castle_level_up"))
    return SoundManager::instance->PlayUpgradeFail();
  RaiseIsland(CastleLevel() + 1);
  UpdateUpgradeText();
  OnLevelUpdate();
  OnCurrencyUpdate();
  Celebrate();
}

void BuildingInfoUI::RaiseIsland(int level) {
  // Written first, so that whatever the calls below reach already reads the new level from the
  // profile.
  QovApp::Instance().profile->castleLevel = level;
  Qov::ServerLogIngression::EnqueueLog("Update", "UpdateBuilding", "Building", {{"CastleLevel", level}});
  CoreAnalytic::SafeLogEvent(false, EventName::castle_level_up, {{EventParam::level, level}});
  PvPMapManager& island = *PvPMapManager::Instance();
  island.UpgradeBuildings(level);
  // Takes the space points of the new level and of the one before: for a rise to 7, those of 7 and
  // 6.
  island.UpdateAllCapacity(CastleAt(level).listModuleSpacePoints, CastleAt(level - 1).listModuleSpacePoints);
  ServiceContainer::instance->mapService->OnUpgradeCastleLevel(level);
}

// ---- which is a feast

void BuildingInfoUI::Celebrate() {
  SoundManager::instance->PlayUpgrade();
  glory->Play();
  // The picture swells to 1.35 and shrinks back in 0.18 seconds each way, in real time, so a
  // slowed or paused game does not hold it up.
  Sequence(this)
      .Then(Tween::Scale(buildingIcon->node, pictureGrows, pictureTime).InRealTime())
      .Then(Tween::Scale(buildingIcon->node, 1, pictureTime).InRealTime());
  // After a quick second upgrade the first run may still be waiting; left alone, both would add
  // lines to the same spawner.
  statEffects.Stop();
  statEffects = StartRoutine(ShowUpgradeStatEffects());
  StartRoutine(RippleThroughIsland());
}

/// From the castle outward, one building after the other leaps for joy.
Routine BuildingInfoUI::RippleThroughIsland() {
  // A list of its own, since the routine waits between leaps and the modules' lists may change
  // meanwhile.
  std::vector<Ref<BaseBuilding>> buildings;
  for (const Ref<Module>& module : PvPMapManager::Instance()->GetAllModules())
    buildings.insert(buildings.end(), module->Buildings().begin(), module->Buildings().end());
  const auto castle = std::ranges::find_if(buildings, [](auto& one) { return one->buildingId == castleId; });
  if (castle == buildings.end()) co_return;
  const Vec3 middle = (*castle)->Position();
  fireworks->node->SetPosition(middle);
  fireworks->Play();
  // Nearest first, so the distance never falls and each wait below covers just the extra way.
  std::ranges::sort(buildings, {}, [&](auto& one) { return glm::distance(one->Position(), middle); });
  float reached = 0;
  for (const Ref<BaseBuilding>& building : buildings) {
    if (!building) continue;
    const float way = glm::distance(building->Position(), middle);
    // For buildings 13 and 39 metres away the waits are 13 / 26 = 0.5 and (39 - 13) / 26 = 1
    // second. The exchange gives the old distance and stores the new one; buildings equally far
    // leap together. The reference is tested again afterwards, as the building may go during the
    // wait.
    if (way > reached) co_await RealSeconds((way - std::exchange(reached, way)) / rippleSpeed);
    if (building) building->ScaleUpDownOnTouch();
  }
}

Routine BuildingInfoUI::ShowUpgradeStatEffects() {
  // Removed at once, because SpawnUpgradeStatEffect counts the children to place a line; old ones
  // still hanging there would push the new ones down.
  for (Node* earlier : statEffectSpawnerRect->Children()) DestroyNow(earlier);
  // The profile already holds the new level here, so the gains are measured against the level
  // below it.
  const BuildingConfig &castle = CastleAt(CastleLevel()), &before = CastleAt(CastleLevel() - 1);
  SpawnUpgradeStatEffect(Localized("BUILDINGS_HP"), castle.health - before.health);
  co_await RealSeconds(statSpawnDelay);
  for (size_t i = 0; i < castle.listModuleSpacePoints.size(); ++i)
    SpawnUpgradeStatEffect(Localized("CASTLE_GAIN_SPACE"),
                           castle.listModuleSpacePoints[i] - before.listModuleSpacePoints[i]);
  co_await RealSeconds(statSpawnDelay);
  SpawnUpgradeStatEffect(Localized("CASTLE_GAIN_UNITS"), castle.unitSpawnNo - before.unitSpawnNo);
}

void BuildingInfoUI::SpawnUpgradeStatEffect(const std::string& shortStat, int value) {
  // A stat that did not rise gets no line and leaves no gap, since places are counted from the
  // lines really there.
  if (value < 1) return;
  // Counted before the copy is added: the first line sits at 0, the third at -76 * 2 = -152 units.
  const float line = float(statEffectSpawnerRect->ChildCount());
  Copy(*statEffectPrefab->node, statEffectSpawnerRect.Get())
      ->Get<UITextFloatEffect>()
      ->Init(Format("{0} +{1}", {shortStat, value}), gain, {0, -statLine * line});
}

}  // namespace Varnholt
