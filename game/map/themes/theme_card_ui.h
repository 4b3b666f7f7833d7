#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

struct ThemeData;

/// A look for the island. A tap dresses it so at once, and for good.
class ThemeCardUI : public Component {
public:
  Task<> Init(const ThemeData& data, bool selected);
  void Select();

  void OnWake() override;

private:
  Ref<Label> nameTxt;
  Ref<ImageView> themeIcon;
  Ref<Button> selectBtn;
  FIELDS(ThemeCardUI, nameTxt, themeIcon, selectBtn)

  int _id = 0;
};

}  // namespace Varnholt
