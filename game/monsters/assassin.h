#pragma once
#include "engine/graphics/material.h"
#include "game/monsters/melee_monster.h"

namespace Varnholt {

class StealthRange;

/// Hides whenever it doesn't attack, and no hero aims at it then. It shows itself when it strikes, when a hero comes
/// close, and as it dies.
class Assassin : public MeleeMonster {
public:
  /// It hides.
  virtual void Init();
  /// It fades in, and only then can be aimed at. Its material stays.
  void ExitStealth();
  /// Chooses its material.
  void Steal(bool isSteal);
  void SetMaterialOpacity(float opacity);

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
            const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) override;
  void ChangeState(BaseMonsterState* newState) override;
  void NormalAttack() override;
  void LogicOnAttackFrame() override;
  void EndAttackNew() override;
  void Dead(DeathType deathType = DeathType::Normal) override;

private:
  void HideUnlessAttacking();
  Routine FadeIn();

  Ref<Material> stealthMaterial, normalMaterial;  // none: that of every figure
  float exitStealthDuration = 0;                  // seconds until it begins to fade in
  float fadeSpeed = 10;                           // per second
  float startOpacity = 0.2f;                      // while it hides
  Ref<StealthRange> stealthRange;
  FIELDS(Assassin, stealthMaterial, normalMaterial, exitStealthDuration, fadeSpeed, startOpacity, stealthRange)

  RoutineHandle fadeIn;
};

}  // namespace Varnholt
