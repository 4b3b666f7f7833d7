/// One choice out of a list that opens on a tap.
#pragma once
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"

namespace Engine {

class DropDown : public Control {
public:
  int Value() const { return value; }
  void SetValue(int option);
  const std::vector<std::string>& Options() const { return options; }
  /// Keeps the value if there are enough of them.
  void SetOptions(std::vector<std::string> options);
  bool IsOpen() const { return list && list->ActiveSelf(); }
  void Open();
  void Close();
  /// With the number of the option.
  Event<int> changed;

  void OnWake() override;
  void OnClick(const Pointer&) override;
  void OnFrame() override;

private:
  void Choose(int option);
  void RaiseList();
  void PlaceList();

  std::vector<std::string> options;
  int value = 0;
  Ref<Label> label;   // shows the chosen option
  Ref<Node> list;     // there while it is open
  Ref<Button> model;  // of a line in the list; the column around it scrolls when there are many
  BoundCalls change;
  FIELDS(DropDown, options, value, label, list, model, change)

  std::vector<Ref<Button>> lines;
  std::optional<Vec2> below;  // where the list hangs while there is room
};

}  // namespace Engine
