#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// A long text to read, with a title.
class TextPage : public Component {
public:
  void Show(const std::string& titleText, const std::string& longText);
  void Close();

private:
  Ref<Label> title, text;
  FIELDS(TextPage, title, text)
  METHODS(TextPage, Close)
};

}  // namespace Varnholt
