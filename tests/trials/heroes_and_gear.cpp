/*
 * Runs a page on which one chosen hero can be unlocked, levelled, taken past a limit and given
 * gear. MakeCards builds a card per hero that the database knows, and a click on it sets chosen.
 * The actions change the collection or the profile, leave a line through Say and call Show, which
 * reads everything again from the managers. Pictures arrive later through tasks that nobody
 * awaits, so the ones for figure, skills and gear compare the hero they began with to chosen
 * before they write.
 */
#include "tests/trials/heroes_and_gear.h"

#include "engine/figures/figure.h"
#include "engine/figures/flat_figure.h"
#include "engine/format/number.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

namespace {

VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }
HeroCollectionManager& Collection() { return *HeroCollectionManager::Instance(); }
SpriteDataManager& Pictures() { return *SpriteDataManager::Instance(); }

void SetText(const Node& element, std::string_view child, std::string text) {
  element.FindChild(child)->Get<Label>()->SetText(std::move(text));
}
void SetIcon(const Node& element, const Ref<Sprite>& icon) {
  element.FindChild("Icon")->Get<ImageView>()->SetSprite(icon);
}

// Keeps the order of the config, which Wear steps through; the pointers lead into that config, so
// it must outlive their use.
std::vector<const GearModel*> ModelsFor(int slot) {
  std::vector<const GearModel*> models;
  for (const GearModel& model : CacheGameConfigs::Get().gearConfigs.gears)
    if (int(model.slot) == slot) models.push_back(&model);
  return models;
}

}  // namespace

void HeroesAndGear::OnStart() {
  MakeCards();
  Show();
}

void HeroesAndGear::MakeCards() {
  for (const GameCharacterConfig& character : CacheGameConfigs::Get().characters) {
    if (!HeroCollectionDB::instance->CheckHeroExist(character.id)) continue;
    Node* copy = Copy(*card, cards.Get());
    copy->name = character.name;
    // heroes grows in step with the children of cards, since Show pairs child i with heroes[i]; a
    // card added elsewhere would shift the pairs.
    heroes.push_back(character.id);
    copy->Get<Button>()->clicked.Add(this, [this, id = character.id] { Choose(id); });
  }
}

void HeroesAndGear::Choose(int heroId) {
  chosen = heroId;
  Say("");
  Show();
}

void HeroesAndGear::Unlock() {
  Collection().AddHero({{.itemCategory = ItemCategory::Character, .id = chosen}});
  Say(Collection().GetHeroData(chosen)->name + " joins you!");
  Announce(HeroCollectionDB::instance->GetUnlockVFXRef(chosen)).Forget();
  Show();
}

void HeroesAndGear::LevelUp(int count) {
  int steps = 0;
  // Asks again before each step, so a run may end early: if ten levels are wanted and three are
  // possible, the message is "+3 levels". With no step at all, it tells the top level from a limit
  // that must be broken first.
  for (; steps < count && HeroDataExtensions::IsLevelUpable(*Collection().GetHeroData(chosen)); ++steps)
    Collection().LevelUpHero(chosen, {}, {});
  const bool isMax = HeroDataExtensions::IsLevelMax(*Collection().GetHeroData(chosen));
  Say(steps > 0 ? Format("+{0} levels", {steps}) : isMax ? "The highest level" : "First break the limit");
  Show();
}

void HeroesAndGear::LimitBreak() {
  if (!Collection().IsLimitBreakHero(chosen)) return Say("Not before the next limit");
  Announce(HeroCollectionDB::instance->GetBannerUltimate(chosen)).Forget();
  Collection().LimitBreakHero(chosen,
                              [this](GameLimitBreak before, std::shared_ptr<HeroData> hero) {
                                Say(GameRarityExtensions::ToDisplayName(before) + " → " +
                                    GameRarityExtensions::ToDisplayName(hero->limitBreak));
                              },
                              {});
  Show();
}

void HeroesAndGear::Wear(int slot) {
  auto hero = std::ranges::find(Profile().heroes, chosen, &PlayerHeroViewModel::heroId);
  if (hero == Profile().heroes.end()) return Say("Unlock the hero first");
  const std::vector<const GearModel*> models = ModelsFor(slot);
  // One fixed id per hero and slot: hero 12 and slot 3 give 123. This stays unique while slots are
  // below 10.
  const int uniqueId = chosen * 10 + slot;
  auto worn = std::ranges::find(Profile().gears, uniqueId, &PlayerGearViewModel::id);
  if (worn == Profile().gears.end()) {
    // worn is the end here, so emplace appends a blank piece and returns its place for the lines
    // below.
    worn = Profile().gears.emplace(worn);
    worn->id = uniqueId;
    hero->EquipGear(uniqueId, GearType(slot));
  }
  auto now = std::ranges::find(models, worn->gearId, &GearModel::id);
  // Each call moves on to the next model; an unknown or last one leads back to the first, so three
  // models go 1, 2, 3, 1.
  const GearModel& next = now == models.end() || now + 1 == models.end() ? *models[0] : *now[1];
  worn->gearId = next.id;
  worn->level = hero->level;
  worn->rarity = next.initialRarity;
  worn->mergeRarity = GearMergeRarity(int(next.initialRarity) * 100);
  // Hands the changed profile to the manager before Show, which reads gear from there.
  GearManager::Instance()->Setup(Profile());
  Say(next.name);
  Show();
}

void HeroesAndGear::Say(const std::string& words) { message->SetText(words); }

void HeroesAndGear::Show() {
  const HeroData hero = *Collection().GetHeroData(chosen);
  const GameCharacterConfig& character = *CacheGameConfigs::Get().FindCharacter(chosen);
  // Heroes not yet owned are shown as well; this only decides between the upgrade controls and the
  // unlock button.
  const bool isOwned = Collection().IsUnlockedHero(chosen);
  stage->SetLook(Pictures().GetBgHeroClass(character.GetCharacterClass()));
  rarity->SetLook(Pictures().GetTitleHeroRarity(hero.rarity));
  rarityName->SetText(GameRarityExtensions::ToDisplayName(hero.rarity));
  heroName->SetText(hero.name);
  level->SetText(Format("Lv {0} · {1}", {hero.level, GameRarityExtensions::ToDisplayName(hero.limitBreak)}));
  upgrades->SetActive(isOwned);
  unlock->SetActive(!isOwned);
  ShowStats(hero);
  ShowFigure().Forget();
  ShowSkills().Forget();
  ShowGear().Forget();
  for (size_t i = 0; i < heroes.size(); ++i) ShowCard(*cards->Child(int(i)), heroes[i]);
}

void HeroesAndGear::ShowStats(const HeroData& hero) {
  CharacterStasConfig final = *Collection().GetFinalStats(hero.id);
  BonusStasData bonus;
  for (const auto& piece : GearManager::Instance()->GetGearByOwner(hero.id)) bonus = bonus + piece->LoadBonusStats();
  // The pieces are summed first, and Visit then gets the total once, together with the final
  // stats.
  bonus = bonus.Visit(final);
  auto percent = [](float rate) { return FormatNumber(rate, "0%"); };
  stats->SetText(Format("<sprite=health> {0}\n<sprite=attack> {1}\n<sprite=critical_chance> {2}   <sprite=defence> {3}",
                        {int(final.hp + bonus.hp), int(final.dmg + bonus.dmg), percent(final.crit + bonus.crit),
                         percent(final.blockRate + bonus.blockRate)}));
  power->SetText(std::to_string(HeroCollectionDB::instance->GetHeroPower(&hero)));
  teamPower->SetText(std::to_string(Collection().GetTeamPower()));
  // The price is that of the next level: at level 12 it is the entry for 13.
  const auto& cost = CacheGameConfigs::Get().GetUpgradeLevelConfig(hero.level + 1);
  price->SetText(Format("Next level: <sprite=coin> {0}  <sprite=soul> {1}", {cost.gold, cost.soul}));
}

void HeroesAndGear::ShowCard(Node& copy, int heroId) {
  const std::shared_ptr<HeroData> hero = Collection().GetHeroData(heroId);
  const bool isOwned = Collection().IsUnlockedHero(heroId);
  copy.Get<Panel>()->SetLook(Pictures().listGearBg.Get(hero->rarity));
  copy.Get<Panel>()->SetGrey(!isOwned);
  SetText(copy, "Level", isOwned ? "Lv " + std::to_string(hero->level) : "");
  copy.FindChild("Lock")->SetActive(!isOwned);
  copy.FindChild("Chosen")->SetActive(heroId == chosen);
  // The lambda is gone when this statement ends, while its coroutine may still wait. Parameters
  // are copied into the coroutine, captures would not be; the Ref tells whether the card still
  // exists.
  [](Ref<Node> copy, int heroId) -> Task<> {
    Ref<Sprite> icon = co_await HeroCollectionDB::instance->GetIconHero(heroId);
    if (copy) SetIcon(*copy, icon);
  }(&copy, heroId)
                                        .Forget();
}

Task<> HeroesAndGear::Announce(Task<Node*> loading) {
  Ref<Node> next = co_await loading;
  if (!IsAlive()) co_return;
  // The old banner stays up until its successor has loaded, so at most one is kept.
  Destroy(banner.Get());
  banner = Copy(*next, node);
}

Task<> HeroesAndGear::ShowFigure() {
  const int hero = chosen;
  Ref<Node> model = co_await HeroCollectionDB::instance->GetHeroManagementRef(hero);
  // If another hero was chosen during the wait, that choice started its own task, and this late
  // model must not overwrite it.
  if (!IsAlive() || hero != chosen) co_return;
  figure->SetModel(&GetAsset<FigureModel>(model->GetInChildren<Figure>(true)->Model()->key));
}

Task<> HeroesAndGear::ShowSkills() {
  const int hero = chosen, heroLevel = Collection().GetHeroData(hero)->level;
  for (int skill = 0; skill < skills->ChildCount(); ++skill) {
    Ref<Sprite> icon = co_await HeroCollectionDB::instance->GetIconSkill(hero, skill);
    if (!IsAlive() || hero != chosen) co_return;
    SetIcon(*skills->Child(skill), icon);
    SetText(*skills->Child(skill), "Level", std::to_string(Collection().GetSkillLevel(skill, heroLevel)));
  }
}

Task<> HeroesAndGear::ShowGear() {
  const int hero = chosen;
  for (int slot = 0; slot < gear->ChildCount(); ++slot) {
    Node& cell = *gear->Child(slot);
    // Read anew for each slot, because the gear may have changed while the last icon loaded.
    const GearList worn = GearManager::Instance()->GetGearByOwner(hero);
    // Cells count from 0, equip slots from 1: cell 2 shows slot 3.
    auto piece = std::ranges::find(worn, slot + 1, &GearData::slotEquip);
    SetText(cell, "Amount", piece == worn.end() ? "" : "Lv " + std::to_string((*piece)->level));
    cell.FindChild("Empty")->SetActive(piece == worn.end());
    if (piece == worn.end()) {
      cell.Get<Panel>()->SetLook(Pictures().GetBgGamResource({}));
      // Without this, the icon of a piece shown before would stay in the empty cell.
      SetIcon(cell, nullptr);
      continue;
    }
    cell.Get<Panel>()->SetLook(Pictures().GetBgGamResource(ItemCategory::Gear, (*piece)->id));
    Ref<Sprite> icon = co_await Pictures().GetIconGamResource(ItemCategory::Gear, (*piece)->id);
    if (!IsAlive() || hero != chosen) co_return;
    SetIcon(cell, icon);
  }
}

}  // namespace Varnholt
