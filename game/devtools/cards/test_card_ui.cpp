/*
 * Shows one card as an entry that tries it on the whole squad when clicked; SetData fills the
 * texts and stores the card that the click applies, so it has to run before a click.
 */
#include "game/devtools/cards/test_card_ui.h"

#include "engine/format/number.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/roguelike/cards/base_card.h"

namespace Varnholt {

void TestCardUI::OnWake() {
  button = Get<Button>();
  button->clicked.Add(this, &TestCardUI::ApplyCardOnHero);
}

void TestCardUI::SetData(const Ref<BaseCard>& shown) {
  card = shown;
  txtCardType->SetText(EnumToText(TypeOf<CardType>(), int64_t(card->cardType)));
  txtCardName->SetText(card->Title());
  txtCardDescription->SetText(card->GetDescription());
}

void TestCardUI::ApplyCardOnHero() {
  for (const auto& hero : CharacterGroupController::instance->ListHeroesAll())
    if (card->CanApply(*hero))
      card->Apply(*hero, true);
    else
      Log(Format("Hero {0} can't take the card {1}", {hero->id, card->slug}));
  // Runs once for each click, after the heroes, even if none of them could take the card.
  card->ApplyExtra();
}

}  // namespace Varnholt
