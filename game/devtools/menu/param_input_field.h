#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class InputField;
class Label;
}  // namespace Engine

namespace Varnholt {

/// One argument of a method in the developer menu.
class ParamInputField : public Component {
public:
  Ref<Label> txtParamName;
  Ref<InputField> tMP_InputField;
  FIELDS(ParamInputField, txtParamName, tMP_InputField)
};

}  // namespace Varnholt
