/*
 * Changes what the hero wears and lets pictures of the new gear fly to their slots. The gear
 * itself changes at once; the flight is a show on top of it. The best gear and gear picked
 * elsewhere both pass through ShowListGearsFlying, which adds up the change in health and attack
 * and hands it to HeroDetailUI with the flight time as its delay. LoadHero sets the hero that the
 * other methods work on.
 */
#include "game/hero_management/details/hero_dresser.h"

#include "engine/random/random.h"
#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/gear/gear_manager.h"
#include "game/gear/views/gear_item_ui.h"
#include "game/gear/views/gear_tab_ui.h"
#include "game/gear/views/load_hero_gear_equip.h"
#include "game/hero_management/details/hero_detail_ui.h"

namespace Varnholt {

namespace {

constexpr Vec2 spread{400, 100};  // units around the list from which gear flies that it doesn't show

GearManager& Gears() { return *GearManager::Instance(); }

// A hero without final stats counts with default ones, so callers need no check of their own.
CharacterStasConfig StatsOf(int heroId) {
  return HeroCollectionManager::Instance()->GetFinalStats(heroId).value_or(CharacterStasConfig());
}

std::shared_ptr<GearData> OfType(const GearList& gears, GearType type) {
  auto gear = std::ranges::find(gears, type, &GearData::gearType);
  return gear == gears.end() ? nullptr : *gear;
}

/// For each slot the strongest that nobody wears; of equals the rarer, then the older.
GearList ChooseBest(int heroId) {
  const CharacterStasConfig stats = StatsOf(heroId);
  // Pairs compare power first and rarity second: a power of 50 beats 40 whatever the rarity. With
  // both equal, the piece found first stays.
  auto worth = [&](const GearData& gear) {
    return std::pair(GearDataExtensions::LoadPowerForHero(gear, heroId, stats), gear.GearRarity());
  };
  GearList best;
  for (const auto& gear : Gears().GetAllItemGear()) {
    // An ownerId of -1 marks gear that nobody wears, so the hero's own gear is passed over as well
    // unless it came off before.
    if (gear->ownerId != -1) continue;
    auto chosen = std::ranges::find(best, gear->gearType, &GearData::gearType);
    if (chosen == best.end())
      best.push_back(gear);
    else if (worth(*gear) > worth(**chosen))
      *chosen = gear;
  }
  return best;
}

}  // namespace

void HeroDresser::OnStart() {
  btnEquipBest->clicked.Add(this, &HeroDresser::HandleClickEquipBest);
  btnReset->clicked.Add(this, &HeroDresser::HandleClickResetGear);
  EventDispatcher::RegisterListener(EventID::ChangeGear, this, &HeroDresser::OnChangeGear);
}

void HeroDresser::OnLate() {
  // Gear changes just set the flag, so a whole set put on at once costs one check of the notice.
  if (std::exchange(isNoticeOld, false)) CheckNoticeEquipBest();
}

void HeroDresser::LoadHero(int id, bool isHis) {
  // Flights of the previous hero end before heroId changes and the slots are loaded anew.
  EndFlights();
  heroId = id;
  isOwned = isHis;
  loadHeroGearEquip->LoadData(heroId);
  for (const Ref<Button>& button : {btnReset, btnEquipBest}) button->SetInteractable(isOwned);
  CheckNoticeEquipBest();
}

void HeroDresser::CheckNoticeEquipBest() { noticeEquipBest->SetActive(isOwned && IsBetterGearFree(heroId)); }

bool HeroDresser::IsBetterGearFree(int heroId) {
  // The stats are fetched once, when the lambda is made, and serve all four slots.
  auto isBetter = [&, stats = StatsOf(heroId)](GearType slot) {
    return Gears().HasItemUpper(heroId, slot, Gears().GetGearInSlot(slot, heroId).get(), stats);
  };
  return std::ranges::any_of(std::array{GearType::Weapon, GearType::Helmet, GearType::Armor, GearType::Boot}, isBetter);
}

void HeroDresser::AddGear(CharacterStasConfig& change, const GearData& gear, float factor) const {
  // The bonus is worked out on the hero's final stats. With a bonus of 120 health, a factor of -1
  // lowers change.hp by 120.
  const BonusStasData bonus = gear.LoadBonusStats().Visit(StatsOf(heroId));
  change.hp += factor * bonus.hp;
  change.dmg += factor * bonus.dmg;
}

// ---- two buttons

void HeroDresser::HandleClickEquipBest() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_gear_equip_best_click);
  btnEquipBest->SetInteractable(false);
  // The old gear is kept in a list of its own, because the change in strength needs it after it
  // has come off. It has to come off first, or ChooseBest would skip it and could pick something
  // weaker.
  const GearList old = Gears().GetGearByOwner(heroId);
  for (const auto& gear : old) Gears().UnEquipGear(gear->uniqueID);
  // The button stays off until the effect is over. The callback also runs when there is nothing to
  // put on, so the button comes back then too.
  ShowListGearsFlying(ChooseBest(heroId), old, {this, [this] { btnEquipBest->SetInteractable(isOwned); }});
}

void HeroDresser::HandleClickResetGear() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_gear_reset_click);
  CharacterStasConfig change;
  for (const auto& gear : Gears().GetGearByOwner(heroId)) {
    Gears().UnEquipGear(gear->uniqueID);
    AddGear(change, *gear, -1);
  }
  HeroDetailUI::Instance()->ShowPowerUpEffects(change, 0);
}

// ---- gear that flies to its slot

void HeroDresser::ShowListGearsFlying(const GearList& newGears, const GearList& oldGears, Callback<> onComplete) {
  EndFlights();
  if (newGears.empty()) return onComplete();
  CharacterStasConfig change;
  // Pictures are taken by position, so newGears must not be longer than itemGearsFlying. A helmet
  // with 150 health in place of one with 100 adds 150 - 100 = 50 to the change.
  for (size_t i = 0; i < newGears.size(); ++i) {
    AddGear(change, *newGears[i], 1);
    if (const std::shared_ptr<GearData> old = OfType(oldGears, newGears[i]->gearType)) AddGear(change, *old, -1);
    ShowGearFlying(*itemGearsFlying[i], newGears[i]);
  }
  HeroDetailUI::Instance()->ShowPowerUpEffects(change, itemFlyDuration, std::move(onComplete));
}

void HeroDresser::ShowGearFlying(GearItemUI& picture, const std::shared_ptr<GearData>& gear) {
  const GearType slot = gear->gearType;
  // The slot learns of the flight before the gear changes hands; Land is the counterpart once the
  // picture has arrived.
  loadHeroGearEquip->AwaitLanding(slot);
  Gears().EquipGear(gear->uniqueID, slot, heroId);
  picture.node->SetActive(true);
  picture.LoadOnlyVisual(gear);
  picture.node->SetPosition(PlaceInList(gear->uniqueID));
  const Vec3 target = loadHeroGearEquip->GetRectTransform(slot)->WorldPoint(Vec2(0.5f));
  flights.push_back(Tween::Move(picture.node, target, itemFlyDuration)
                        .With(itemFlyEase)
                        .InRealTime()
                        .OnEnd([this, slot, landed = Ref<Node>(picture.node)] {
                          landed->SetActive(false);
                          loadHeroGearEquip->Land(slot);
                        }));
}

/// Somewhere around the list for gear that it doesn't show.
Vec3 HeroDresser::PlaceInList(int uniqueId) const {
  if (const GearItemUI* cell = gearTabUI->GetGearItemUI(uniqueId)) return cell->node->Position();
  return gearTabUI->node->ToWorld({spread * Vec2(sharedRandom.InDisc().x, sharedRandom.InDisc().y), 0});
}

void HeroDresser::EndFlights() {
  // The list is emptied before the flights are finished, so nothing set off by their ends meets an
  // old flight in it.
  for (const Tween& flight : std::exchange(flights, {})) flight.Finish();
}

}  // namespace Varnholt
