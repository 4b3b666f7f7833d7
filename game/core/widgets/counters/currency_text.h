#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

enum class CurrencyType : int;
struct CurrencyTextMsg;

/// Shows what the wallet holds of one currency; what is won flies here.
class CurrencyText : public Component {
public:
  CurrencyType type{};
  Ref<Label> text;

  void OnEnable() override;
  void OnDisable() override;

private:
  void OnUpdateText(const CurrencyTextMsg& message);
  Routine ShowWhenInitialized();
  void Show(int amount);
  FIELDS(CurrencyText, type, text)
};

}  // namespace Varnholt
