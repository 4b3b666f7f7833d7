/*
 * Answers a named mark in a clip with an effect, a sound and a shake of the camera. Waking loads
 * the sounds of the whole set, and Cue then looks up one entry by name. The effect shows at every
 * mark, while sound and shake share one quiet time.
 */
#include "game/monsters/animation/monster_cues.h"

#include "engine/base/log.h"
#include "engine/figures/figure.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

constexpr float cuePitchSpread = 0.08f;

void MonsterCues::OnWake() {
  if (!SoundManager::instance) return;
  for (const auto& [name, cue] : set->cues) SoundManager::instance->LoadBattleSound(cue.sound);
}

void MonsterCues::Cue(const std::string& name) {
  MonsterCue* cue = set->cues.Find(name);
  if (!cue) return LogError("There is no monster cue \"" + name + "\"");
  if (cue->effect)
    VFXPoolManager::SpawnVFXSafe(cue->effect, Get<Figure>()->JointPlace(cue->joint).Point(cue->place),
                                 node->Rotation());
  // With a gap of 0.1, marks at 2.00 and 2.05 sound once, and one at 2.20 sounds again.
  if (Time::Game() < cue->quietUntil) return;
  cue->quietUntil = Time::Game() + cue->gap;
  if (cue->shakes) CamShakeManager::ShakeCamera(CamShakePower::LIGHT);
  if (!cue->sound.empty() && SoundManager::instance)
    SoundManager::instance->PlaySingleSound(cue->sound, cue->volume,
                                            1 + sharedRandom.Float(-cuePitchSpread, cuePitchSpread));
}

}  // namespace Varnholt
