/*
 * Polls its keys once a frame and passes them on to the controllers; as the jump comes before the
 * test for U, U holds back the attack alone.
 */
#include "game/devtools/workbench/character_tester.h"

#include "engine/input/keys.h"
#include "game/combat/movement/jump_controller.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void CharacterTester::OnFrame() {
  if (WasKeyPressed(Key::Y)) TestJump();
  if (WasKeyPressed(Key::U)) return;
  if (WasKeyPressed(Key::T)) baseHeroController->NormalAttack();
}

void CharacterTester::TestJump() { jumpController->StartJump(node->Position() + node->Forward() * jumpDistance); }

}  // namespace Varnholt
