/*
 * The animator is looked up once at the start, so a frame costs no search for it.
 */
#include "game/devtools/workbench/test_blend_anim.h"

#include "engine/animation/animator.h"
#include "engine/input/keys.h"

namespace Varnholt {

void TestBlendAnim::OnStart() { animator = Get<Animator>(); }

void TestBlendAnim::OnFrame() {
  if (WasKeyPressed(Key::Space)) animator->SetTrigger("Shoot");
}

}  // namespace Varnholt
