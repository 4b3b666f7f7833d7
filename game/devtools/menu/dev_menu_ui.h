#pragma once
#include "engine/input/keys.h"
#include "game/core/singleton.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class ParamInputField;

/// Lists the tagged methods of whoever is in the scenes: each has a button, with a field for each of its arguments, and
/// some have a key.
class DevMenuUI : public Singleton<DevMenuUI> {
public:
  struct MethodBinding {
    const Method* method;
    Ref<Component> target;
    Key shortcut;
    std::string group;

    /// Nothing once the target is dead or gone. A text that doesn't fit its argument counts as 0, no or none.
    void Run(const std::vector<std::string>& arguments) const;
  };

  /// Whoever came since the last time is listed too.
  void Refresh();
  /// Once for all who come in a frame, and not under a finger or while an argument is typed.
  void RefreshSoon() { isOld = true; }
  void ScanMethods();
  void CreateButtons();

  void OnFrame() override;

private:
  Node* AddGroup(const std::string& group) const;
  void AddRow(Node& panel, const MethodBinding& binding);

  Ref<Button> methodButton, groupHeading;
  Ref<ParamInputField> paramInput;
  Ref<Node> column;  // what holds a method with its fields, or the methods of a group
  Ref<Node> buttonContainer;
  FIELDS(DevMenuUI, methodButton, groupHeading, paramInput, column, buttonContainer)

  std::vector<MethodBinding> bindings;
  bool isOld = false;
};

}  // namespace Varnholt
