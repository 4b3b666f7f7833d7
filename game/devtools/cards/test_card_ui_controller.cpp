/*
 * Lists the cards of one kind as copies of an inactive template, rebuilt from nothing whenever one
 * of the two drop-downs changes. RefreshCards empties the container and starts InitCards, a
 * routine that spreads its work over many frames. Clearing and starting both raise listNumber, by
 * which an older routine notices that its list is out of date. The other handlers fold the panels,
 * set the heroes' damage to zero and open the object spawner.
 */
#include "game/devtools/cards/test_card_ui_controller.h"

#include "engine/format/number.h"
#include "engine/ui/controls/drop_down.h"
#include "game/battle/offer/battle_card_ui.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/devtools/panel/cheat_manager.h"
#include "game/roguelike/cards/card_db.h"

namespace Varnholt {

enum CardKind { classSupport, heroSupport, neutral };  // as the drop-down lists them

void TestCardUIController::OnStart() {
  dropdownCardType->changed.Add(this, &TestCardUIController::OnCardTypeChange);
  dropdownHero->changed.Add(this, &TestCardUIController::OnHeroChange);
  RefreshCards();
  toggleButton->clicked.Add(this, &TestCardUIController::ToggleVisual);
  setHeroZeroDamageButton->clicked.Add(this, &TestCardUIController::SetHeroZeroDamage);
  objButton->clicked.Add(this, &TestCardUIController::OnObjBtnClick);
}

// ---- the list

void TestCardUIController::RefreshCards() {
  ClearAllOldCard();
  const int kind = dropdownCardType->Value();
  dropdownHero->node->SetActive(kind == heroSupport);
  if (kind == classSupport) {
    InitCards(cardDb->classSupportCards);
  } else if (kind == heroSupport) {
    // The option's text is itself the hero's id. If it isn't a number the list stays empty, since
    // the old cards are already gone.
    if (auto heroId = ParseInteger(dropdownHero->Options().at(dropdownHero->Value())))
      InitCards(cardDb->GetHeroSupportCard(int(*heroId)));
  } else if (kind == neutral) {
    Cards cards = cardDb->GetNeutralCards();
    cards.insert(cards.end(), cardDb->consumeableCards.begin(), cardDb->consumeableCards.end());
    InitCards(std::move(cards));
  }
}

void TestCardUIController::ClearAllOldCard() {
  // Stops a routine that is still running, which would otherwise go on adding cards to the emptied
  // container.
  ++listNumber;
  for (Node* item : cardContent->Children()) Destroy(item);
}

Task<> TestCardUIController::InitCards(Cards cards) {
  // If a running routine holds 4, a refresh raises the counter to 5 while clearing and to 6 here,
  // so the old one ends at its next check.
  const int number = ++listNumber;
  std::vector<Ref<Node>> items;
  for (const Ref<BaseCard>& card : cards) {
    BattleCardUI* item = Copy(battleCardUI, cardContent.Get());
    items.push_back(item->node);
    item->SetSkillData(card, nullptr);
    co_await NextFrame();
    if (!IsAlive() || number != listNumber) co_return;
  }
  // The copies are as inactive as their template until this second pass, which shows one per
  // frame.
  for (const Ref<Node>& item : items) {
    item->SetActive(true);
    co_await NextFrame();
    if (!IsAlive() || number != listNumber) co_return;
  }
}

void TestCardUIController::OnCardTypeChange(int index) {
  Log("Card type:" + dropdownCardType->Options().at(index));
  RefreshCards();
}

void TestCardUIController::OnHeroChange(int index) {
  Log("hero id:" + dropdownHero->Options().at(index));
  RefreshCards();
}

// ---- buttons

void TestCardUIController::Open() {
  node->SetActive(true);
  // ToggleVisual only flips, so it may be called here only while the panels are folded.
  if (!isShow) ToggleVisual();
}

void TestCardUIController::ToggleVisual() {
  isShow = !isShow;
  topPanel->SetActive(isShow);
  cardPanel->SetActive(isShow);
}

void TestCardUIController::SetHeroZeroDamage() {
  for (HeroStasController* stats : FindAll<HeroStasController>()) {
    stats->SetDmg(0);
    stats->SetBaseDamage(0);
  }
}

void TestCardUIController::OnObjBtnClick() {
  if (CheatManager::Exists()) CheatManager::Instance()->ShowObjectSpawn();
}

}  // namespace Varnholt
