/*
 * Fills a card with its words, frame, pictures and stars. SetSkillData leads: it calls BeginCard
 * before any picture is asked for, so that late ones of the former card are dropped, and stores
 * the card before the frame and icon methods read it. What a card serves is told by its dynamic
 * type: class cards show the matching heroes of the squad, hero cards their hero, and others a
 * neutral sign.
 */
#include "game/battle/offer/card_face.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/battle/battle_controller.h"
#include "game/battle/offer/card_ui_icon_helper.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/heroes/base_hero_controller.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/cards/roguelike_random_rule.h"

namespace Varnholt {

constexpr int mythicStar = 4;  // counted from 0
constexpr float faintStar = 0.2f, starPulseTime = 0.5f;
constexpr const char *numberColor = "<color=#b7f57d>", *unbreakableBlank = "\u00a0";

static std::string TypeLine(const BaseCard& card) {
  std::string line = Localized("CARD_TAG_" + EnumToText(TypeOf<CardTag>(), int64_t(card.cardTag)));
  auto* heroCard = dynamic_cast<const BaseHeroCard*>(&card);
  if (card.cardTag != CardTag::Active_Chance || !heroCard || !HeroCollectionDB::instance) return line;
  const SkillData* skill = HeroCollectionDB::instance->GetSkillData(heroCard->heroId, heroCard->heroSkllId, 1);
  // The rate is a fraction: 0.125 is written as 12.5, with the decimal sign of the current
  // culture.
  return skill ? line + " " + FormatNumber(skill->rateActiveSkill * 100, "0.##", Culture::Current()) + "%" : line;
}

/// What a card gives is its number: the eye finds that first, and no line ends between it and its sign or unit. A text
/// with colours or sizes of its own stays as it is.
static std::string WithBrightNumbers(std::string_view text) {
  // An equals sign is taken as proof of such markup.
  if (text.find('=') != text.npos) return std::string(text);
  std::string marked;
  for (size_t first; (first = text.find_first_of("0123456789")) != text.npos;) {
    // In "Gain + 15 damage" the number is 15 and the text before it "Gain + ". The sign moves into
    // the coloured part with an unbreakable blank behind it, and "Gain " stays outside.
    const size_t end = std::min(text.find_first_not_of("0123456789.,%", first), text.size());
    std::string_view before = text.substr(0, first);
    std::string sign;
    for (std::string_view written : {"+", "-", "+ ", "- "}) {
      if (!sign.empty() || !before.ends_with(written)) continue;
      sign = written[0] + std::string(written.size() > 1 ? unbreakableBlank : "");
      before.remove_suffix(written.size());
    }
    marked.append(before).append(numberColor).append(sign).append(text.substr(first, end - first)).append("</color>");
    // After 15 the space is replaced by an unbreakable one, while 20% has its unit already and
    // keeps an ordinary space. Here hasUnit also counts as the one character to skip.
    const bool hasUnit = text[end - 1] != '%' && text.substr(end).starts_with(' ');
    if (hasUnit) marked += unbreakableBlank;
    text.remove_prefix(end + hasUnit);
  }
  return marked.append(text);
}

void CardFace::SetSkillData(const Ref<BaseCard>& card) {
  BeginCard();
  cardData = card;
  txtSkillName->SetText(card->Title());
  txtCardType->SetText(TypeLine(*card));
  txtHeroName->SetText(Localized("RARITY_" + EnumToText(TypeOf<CardRarity>(), int64_t(card->cardRarityVisual))));
  txtSkillDescription->SetText(WithBrightNumbers(card->GetDescription()));
  LoadFrame();
  LoadClassHeroes();
  LoadCardTypeIcon();
  LoadCardIcon();
  // Consumable cards have no stars and are never marked as new.
  if (card->subCardType != SubCardType::Consume)
    return LoadStar(card->rootSkillId, card->starStar, card->cardRarity == CardRarity::Mythic);
  starGroup->SetActive(false);
  newTag->SetActive(false);
}

void CardFace::LoadFrame() {
  const CardUIIconHelper& icons = *CardUIIconHelper::InstanceSafe();
  bgBack->SetLook(icons.GetCardBackSprite(cardData->cardRarityVisual));
  bgFront->SetLook(icons.GetCardFrontSprite(cardData->cardRarityVisual));
  fadeImg->SetLook(icons.GetCardFadeSprite(cardData->cardRarityVisual));
}

void CardFace::LoadClassHeroes() {
  auto* classCard = dynamic_cast<const BaseClassSupportCard*>(cardData.Get());
  heroIconListParent->SetActive(classCard != nullptr);
  imgBgClassSupportCard->SetActive(classCard != nullptr);
  if (!classCard) return;
  std::vector<int> served;
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesNoNPC())
    if (std::ranges::count(hero->heroClassTypes, classCard->heroClassClassType) > 0) served.push_back(hero->id);
  // The icons are a fixed set: with two heroes served, the first two show and the rest are hidden.
  // Heroes beyond the number of icons are left out.
  for (size_t i = 0; i < listHeroIconInClassCard.size(); ++i) {
    listHeroIconInClassCard[i]->node->SetActive(i < served.size());
    if (i < served.size() && HeroCollectionDB::instance)
      ShowWhenLoaded(listHeroIconInClassCard[i], HeroCollectionDB::instance->GetCooldownIconHero(served[i]));
  }
}

void CardFace::LoadCardIcon() { ShowArt(imgCardIcon, *cardData); }

void CardFace::LoadCardTypeIcon() {
  const CardUIIconHelper& icons = *CardUIIconHelper::InstanceSafe();
  if (auto* classCard = dynamic_cast<const BaseClassSupportCard*>(cardData.Get()))
    cardTypeIcon->SetSprite(icons.GetClassSupportCardIcon(classCard->heroClassClassType));
  else if (auto* heroCard = dynamic_cast<const BaseHeroCard*>(cardData.Get()); heroCard && HeroCollectionDB::instance)
    ShowWhenLoaded(cardTypeIcon, HeroCollectionDB::instance->GetIconHeroInSkill(heroCard->heroId));
  else
    cardTypeIcon->SetSprite(icons.GetNeutralCardSupportIcon());
}

void CardFace::LoadStar(const std::string& rootSkillId, int startStar, bool isMythic) {
  const RoguelikeRandomRule* rule = RoguelikeRandomRule::Exists() ? RoguelikeRandomRule::Instance() : nullptr;
  // Without the rule every skill counts as new, so wherever isNewSkill is false the rule can be
  // used without another check.
  const bool isNewSkill = !rule || !rule->HasUnlockSkill(rootSkillId);
  starFadeTween.Stop();
  newTag->SetActive(isNewSkill);
  // A new skill that starts at -1 has no star to show, so its whole row goes.
  starGroup->SetActive(!isNewSkill || startStar != -1);

  const int reached = isNewSkill ? startStar : rule->GetSkillStar(rootSkillId, startStar);
  // Stars count from 0, so an index of 2 lights three. A mythic card goes to the fixed top
  // whatever was reached, and the number of images caps both; -1 lights none.
  const int highlightStarIndex = std::min(isMythic ? mythicStar : reached, int(imgStars.size()) - 1);
  for (int i = 0; i < int(imgStars.size()); ++i) {
    imgStars[i]->node->SetActive(i <= highlightStarIndex);
    // The pulse that was just stopped may have left its star half faded.
    imgStars[i]->SetAlpha(1);
  }
  // Only the highest lit star pulses, and only for a skill that the squad already has.
  if (isNewSkill || highlightStarIndex < 0) return;
  const Ref<ImageView>& highlightStar = imgStars[highlightStarIndex];
  starFadeTween =
      Tween::Fade(highlightStar, faintStar, starPulseTime).With(Ease::InOutSine).BackAndForth().InRealTime();
}

}  // namespace Varnholt
