/// What monsters show and sound at the marks of their clips: `events: { 0.7: Cue(slam) }`.
#pragma once
#include "engine/assets/asset.h"
#include "engine/base/map.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

struct MonsterCue {
  Ref<Node> effect;   // pooled; turned as the monster is
  std::string joint;  // where it shows; without one at the monster's feet
  Vec3 place{0};      // beside that, as the joint is turned
  std::string sound;
  float volume = 0.12f;
  bool shakes = false;  // the camera, lightly
  float gap = 0.1f;     // seconds in which it neither sounds nor shakes again, however many monsters give it
  FIELDS(MonsterCue, effect, joint, place, sound, volume, shakes, gap)

  double quietUntil = 0;
};

class MonsterCueSet : public Asset {
public:
  Map<std::string, MonsterCue> cues;
  FIELDS(MonsterCueSet, cues)
};

/// Sits beside a figure, and answers the marks of its clips.
class MonsterCues : public Component {
public:
  void Cue(const std::string& name);

  void OnWake() override;

private:
  Ref<MonsterCueSet> set;
  FIELDS(MonsterCues, set)
  METHODS(MonsterCues, Cue)
};

}  // namespace Varnholt
