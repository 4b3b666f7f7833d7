/*
 * Lists the heroes of the battle and shows the stats of the one clicked. ShowListHero makes an
 * entry for each hero and gives it a copy of the stats, and the entry hands that copy to Show when
 * clicked. The figures are therefore those of the moment the list was opened; opening it again
 * refreshes them.
 */
#include "game/devtools/sandbox/show_hero_infor.h"

#include "engine/format/number.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/devtools/overlays/overlays.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

// Cuts the fraction off instead of rounding: 99.9 reads "99".
static std::string Whole(float number) { return std::to_string(int(number)); }
// A share of 0.125 reads "12.5%".
static std::string Percent(float share) { return FormatNumber(double(share) * 100, "0.##") + "%"; }

void ShowHeroInfor::OnStart() {
  if (!IsDeveloperMode()) node->SetActive(false);
  btnShow->clicked.Add(this, &ShowHeroInfor::ShowListHero);
}

void ShowHeroInfor::ShowListHero() {
  const std::vector<Node*> entries = parentListHero->Children();
  // Starts at 1 to spare the first child, which must exist because front() is called on the list
  // below.
  for (size_t i = 1; i < entries.size(); ++i) Destroy(entries[i]);
  entries.front()->SetActive(false);
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll())
    Copy(heroInList, parentListHero.Get())
        ->SetData(hero->id, hero->characterStasController->generalConfig, hero->node->name, this);
  listHero->SetActive(true);
  // Stats left from an earlier pick are closed until an entry is clicked.
  heroInfo->SetActive(false);
}

void ShowHeroInfor::Show(const CharacterStasConfig& cp, const std::string& name) {
  heroInfo->SetActive(true);
  healthText->SetText(Whole(cp.hp));
  attackText->SetText(Whole(cp.dmg));
  armorText->SetText(Whole(cp.armor));
  attackSpeedText->SetText(ToText(cp.asp));
  criticalChanceText->SetText(Percent(cp.crit));
  criticalDamageText->SetText(Percent(cp.critDmg));
  dodgeChanceText->SetText(Percent(cp.evasion));
  healthRegenerationText->SetText(Whole(cp.hpRegeneration));
  attackRangeText->SetText(Whole(cp.range));
  nameText->SetText(name);
}

void HeroInListCheat::OnWake() { Get<Button>()->clicked.Add(this, &HeroInListCheat::ShowStats); }

// The arguments are taken by value because the coroutine outlives the call: the caller's loop goes
// on while the picture loads.
Task<> HeroInListCheat::SetData(int id, CharacterStasConfig cf, std::string name, Ref<ShowHeroInfor> showHeroInfor) {
  node->SetActive(true);
  const Ref<Sprite> picture = co_await HeroCollectionDB::instance->GetCooldownIconHero(id);
  // Opening the list again destroys its entries, perhaps while their pictures are still loading.
  if (!IsAlive()) co_return;
  image->SetSprite(picture);
  nameHero = std::move(name);
  config = std::move(cf);
  // Until this is set, ShowStats finds no window and a click does nothing, so no empty stats are
  // shown.
  ShowX = showHeroInfor;
}

void HeroInListCheat::ShowStats() {
  if (ShowX) ShowX->Show(config, nameHero);
}

}  // namespace Varnholt
