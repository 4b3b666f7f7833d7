/*
 * Fills a row with either a main stat or a rarity buff of a piece of gear. Attack and health share
 * ShowMainStat, which gets their getters as member pointers and writes the value, the gain of the
 * next level and, beside other gear, a sign for better, equal or worse. SetRise reuses this and
 * then replaces the gain with the difference to the risen gear.
 */
#include "game/gear/views/infor_gear_buff.h"

#include "engine/format/number.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/counters/number_counter.h"
#include "game/data/gear/gear_data.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

void InforGearBuff::SetAtkBuff(const GearData& gear, const GearData* comparingTarget) {
  node->SetActive(gear.baseAtk != 0);
  if (gear.baseAtk == 0) return;
  iconTypeBuff->SetSprite(SpriteDataManager::Instance()->iconAttack);
  txtTypeBuff->SetText(Localized("STAT_Attack"));
  ShowMainStat(gear, comparingTarget, &GearData::CurrentAtk, &GearData::NextLevelAtk);
}

void InforGearBuff::SetHpBuff(const GearData& gear, const GearData* comparingTarget) {
  node->SetActive(gear.baseHp != 0);
  if (gear.baseHp == 0) return;
  iconTypeBuff->SetSprite(SpriteDataManager::Instance()->iconHp);
  txtTypeBuff->SetText(Localized("STAT_Health"));
  ShowMainStat(gear, comparingTarget, &GearData::CurrentHp, &GearData::NextLevelHp);
}

void InforGearBuff::ShowMainStat(const GearData& gear, const GearData* other, Stat now, Stat next) {
  const float value = (gear.*now)();
  if (std::exchange(shownGear, gear.uniqueID) == gear.uniqueID)
    mainValue->Value(int(value));
  else
    mainValue->SetValue(int(value));
  txtBuffUpto->SetText(GearDataExtensions::IsMaxLevel(gear) ? Localized("GEAR_LEVEL_MAX")
                                                            : Format("(+{0})", {(gear.*next)() - value}));
  txtBuffUpto->node->SetActive(!other);
  // The signs compare exact values while the counter drops fractions: 12.7 beats 12.2, though it
  // shows as 12.
  statEqualSpr->SetActive(other && value == (other->*now)());
  statUpSpr->SetActive(other && value > (other->*now)());
  statDownSpr->SetActive(other && value < (other->*now)());
}

void InforGearBuff::SetRise(const GearData& gear, const GearData& risen) {
  const bool isAttack = gear.baseAtk != 0;
  isAttack ? SetAtkBuff(gear, nullptr) : SetHpBuff(gear, nullptr);
  const Stat stat = isAttack ? &GearData::CurrentAtk : &GearData::CurrentHp;
  // Comes last because ShowMainStat has just written the next level's gain here. Each side is cut
  // to a whole number first, as on the counter: from 12.6 to 15.2 gives 15 - 12 = 3.
  txtBuffUpto->SetText(Format("(+{0})", {int((risen.*stat)()) - int((gear.*stat)())}));
}

void InforGearBuff::SetData(const GearData& gear, GameRarity lbLine) {
  const SpriteDataManager& pictures = *SpriteDataManager::Instance();
  const GearBuff& buff = gear.GetRarityBuff(lbLine);
  const GameRarity rarity = gear.GearRarity();
  // The line's own rarity already counts: an Epic line is active on Epic gear.
  const bool isActive = rarity >= lbLine;
  txtTypeBuff->SetText(TypeGearBuffFormatter::ToDisplayName(buff.typeGearBuff));
  txtOldBuff->SetText(buff.ToDisplay(rarity, gear.level));
  for (const Ref<Label>& text : {txtTypeBuff, txtOldBuff}) text->SetColor(isActive ? Color() : pictures.grayScaleColor);
  for (const Ref<Graphic>& sign : {iconLockBuff, iconActiveBuff}) sign->SetColor(pictures.GetColorByRarity(lbLine));
  iconLockBuff->node->SetActive(!isActive);
  iconActiveBuff->node->SetActive(isActive);
}

}  // namespace Varnholt
