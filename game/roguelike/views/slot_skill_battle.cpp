#include "game/roguelike/views/slot_skill_battle.h"

#include "engine/tweens/tween.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/cards/roguelike_random_rule.h"

namespace Varnholt {

constexpr float slotLandsFrom = 1.8f, slotLandingTime = 0.3f;

void SlotSKillBattle::SetIndex(int index) {
  txtIndex->SetText(std::to_string(index));
  contentNotSelected->SetActive(true);
  contentSelected->SetActive(false);
}

void SlotSKillBattle::SetData(const BaseCard& card) {
  BeginCard();
  contentSelected->SetActive(true);
  contentNotSelected->SetActive(false);
  node->SetActive(true);
  ShowArt(imgIcon, card);
  borderImg->SetColor(borderColor.at(int(card.cardRarity)));
  LoadStar(card.rootSkillId, card.starStar);
  contentSelected->SetLocalScale(slotLandsFrom);
  Tween::Scale(contentSelected, 1, slotLandingTime).With(Ease::OutBack).InRealTime();
}

void SlotSKillBattle::LoadStar(const std::string& rootSkillId, int startStar) {
  const int stars =
      RoguelikeRandomRule::Exists() ? RoguelikeRandomRule::Instance()->GetSkillStar(rootSkillId, startStar) : startStar;
  starGroup->SetActive(stars != -1);
  for (int i = 0; i < int(imgStars.size()); ++i) imgStars[i]->node->SetActive(i < stars);
}

}  // namespace Varnholt
