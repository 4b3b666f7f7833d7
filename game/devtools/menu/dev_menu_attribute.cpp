/*
 * Holds the fixed table of methods the developer menu offers, each with its key and group. The
 * menu matches the rows by text against the reflected methods of the components it finds.
 */
#include "game/devtools/menu/dev_menu_attribute.h"

namespace Varnholt {

std::span<const TaggedMethod> TaggedMethod::All() {
  using enum DevAccessType;
  // Static, so the span stays valid after the return. Names must match the classes letter for
  // letter, odd spellings included, or a row finds no method. Rows may share a key: one press of 3
  // runs both Ariel methods if neither takes arguments.
  static constexpr TaggedMethod tagged[] = {
      {"BattleHeroFactory", "ToggleAllAttackChecker", {Key::T, Developer, "Hero"}},
      {"GunMasterHeroController", "ManualUseUltimate", {Key::Digit6, Developer, "Hero"}},
      {"IceBearHeroController", "UseIceMeteor", {Key::Digit4, Developer, "Hero"}},
      {"CardActivatePanel", "ShowCardActivatePanel", {Key::A, Developer, "Card Effects"}},
      {"RelicDatabase", "UnlockAllRelic", {Key::None, Developer, "Data"}},
      {"ArielHeroController", "UseUltiamte", {Key::Digit3, Developer, "Hero"}},
      {"ArielHeroController", "UseWingFlame", {Key::Digit3, Developer, "Hero"}},
      {"ArthurHero", "UseGrandCross", {Key::Digit1, Developer, "Hero"}},
      {"BladeDancerController", "UseUltimate", {Key::Digit5, Developer, "Hero"}},
      {"LunarHeroController", "UseRicochet", {Key::Digit2, Developer, "Hero"}},
      {"MonsterPhaseStateMachine", "TestChangeToPhase1", {Key::None, Developer, "boss"}},
      {"MonsterPhaseStateMachine", "TestChangeToPhase2", {Key::None, Developer, "boss"}},
  };
  return tagged;
}

}  // namespace Varnholt
