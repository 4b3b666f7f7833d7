#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class TestCardUI;

/// The key Q draws the offer of a level, and lists it.
class RougeLikeRandomRuleTester : public Component {
public:
  void OnFrame() override;

private:
  int level = 1;
  Ref<Node> content;
  Ref<TestCardUI> testCardUi;
  FIELDS(RougeLikeRandomRuleTester, level, content, testCardUi)
};

}  // namespace Varnholt
