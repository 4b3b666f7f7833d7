#pragma once
#include "engine/ui/draw.h"
#include "game/core/singleton.h"

namespace Varnholt {

class DamageTextEffect;
class DamageTextSizeCalculator;
class EffectPool;

/// Numbers and words that rise from where something happened; the larger `objectSize`, the wider they scatter.
/// Without a spawner in the scene nothing shows.
class BattleTextSpawner : public FastSingleton<BattleTextSpawner> {
public:
  /// The only one that players can switch off. None for a blow that takes nothing.
  static void SpawnDamageTxt(Vec3 position, int damage, bool isSkillDamage, bool isCrit, float objectSize);
  static void SpawnPlayerHitTxt(Vec3 position, int damage, float objectSize);
  static void SpawnHealingTxt(Vec3 position, int amount, float objectSize);
  static void SpawnMissTxt(Vec3 position, float objectSize);
  static void SpawnBlockTxt(Vec3 position, float objectSize);
  static void SpawnBreakTxt(Vec3 position, float objectSize);
  /// With a "+" behind it.
  static void SpawnNeutralCardText(Vec3 position, std::string_view text, float objectSize);

  void OnWake() override;

private:
  void Translate();
  void SpawnWord(Vec3 position, float objectSize, const std::string& word, const Paint& preset);

  Ref<EffectPool> attackDamagePool;
  Ref<DamageTextSizeCalculator> calculator;
  Ref<Sprite> critIcon;  // ready before the first critical hit
  FIELDS(BattleTextSpawner, attackDamagePool, calculator, critIcon)

  std::string miss = "Miss", block = "Block", broken = "Break";
};

}  // namespace Varnholt
