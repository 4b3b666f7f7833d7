/*
 * Finds the tagged methods on the components in the scenes, builds a row of controls for each, and
 * calls them by button or key. A refresh throws away all bindings and rows and makes them anew.
 * RefreshMenu only marks the list as old; OnFrame does the work later. Buttons and keys both end
 * in MethodBinding::Run, which turns texts into typed arguments.
 */
#include "game/devtools/menu/dev_menu_ui.h"

#include "engine/data/convert.h"
#include "engine/input/touch.h"
#include "engine/ui/controls/input_field.h"
#include "game/combat/character/base_character_controller.h"
#include "game/devtools/hooks.h"
#include "game/devtools/menu/dev_menu_attribute.h"
#include "game/devtools/menu/param_input_field.h"

namespace Varnholt {

void DevTools::RefreshMenu() {
  if (DevMenuUI::Exists()) DevMenuUI::Instance()->RefreshSoon();
}

void DevMenuUI::Refresh() {
  isOld = false;
  ScanMethods();
  CreateButtons();
}

// Rows go along with the bindings, so CreateButtons has to follow or the menu stays empty.
void DevMenuUI::ScanMethods() {
  bindings.clear();
  for (Node* row : buttonContainer->Children()) Destroy(row);
  for (Component* component : FindAll<Component>())
    for (const auto& [type, name, attribute] : TaggedMethod::All()) {
      // Classes that derive from the tagged type match too. One method on three components gives
      // three bindings, each with its own target.
      const Method* method = component->GetType().FindMethod(name);
      if (method && component->GetType().DerivesFrom(*FindType(type)))
        bindings.push_back({method, component, attribute.Shortcut, std::string(attribute.Group)});
    }
}

// ---- rows

void DevMenuUI::CreateButtons() {
  Map<std::string, Node*> groupContainers;
  for (const MethodBinding& binding : bindings) {
    // A reference into the map: a new group's entry starts as null, and the panel made for it is
    // stored there for the bindings that follow.
    Node*& panel = groupContainers[binding.group];
    if (!panel) panel = AddGroup(binding.group);
    AddRow(*panel, binding);
  }
}

Node* DevMenuUI::AddGroup(const std::string& group) const {
  Button* heading = Copy(groupHeading, buttonContainer.Get());
  heading->node->GetInChildren<Label>()->SetText(group);
  Node* panel = Copy(column, buttonContainer.Get());
  panel->name = group + "_Panel";
  // Holds a Ref, not the raw pointer, as the handler is kept beyond this call.
  heading->clicked.Add(heading, [panel = Ref<Node>(panel)] { panel->SetActive(!panel->ActiveSelf()); });
  return panel;
}

void DevMenuUI::AddRow(Node& panel, const MethodBinding& binding) {
  const Method& method = *binding.method;
  Node* row = Copy(column, &panel);
  row->name = method.name;
  Button* button = Copy(methodButton, row);
  const std::string key = EnumToText(TypeOf<Key>(), int64_t(binding.shortcut));
  button->node->GetInChildren<Label>()->SetText(method.name + " ( " + key + " )");

  std::vector<Ref<InputField>> fields;
  for (size_t i = 0; i < method.parameters.size(); ++i) {
    ParamInputField* parameter = Copy(paramInput, row);
    parameter->txtParamName->SetText(method.parameterNames.at(i));
    fields.push_back(parameter->tMP_InputField);
  }
  // The binding and the fields are copied, because `bindings` is cleared by the next scan. The
  // texts are read at the click, in the order of the parameters.
  button->clicked.Add(this, [binding, fields] {
    std::vector<std::string> arguments;
    for (const Ref<InputField>& field : fields) arguments.push_back(field->Text());
    binding.Run(arguments);
  });
}

// ---- running them

void DevMenuUI::OnFrame() {
  // Refreshing destroys the rows, so it waits until no finger is down and nobody types.
  if (isOld && Touches().empty() && !Typing::IsOn()) Refresh();
  // A method run from here may call RefreshMenu, which only sets a flag. Calling Refresh instead
  // would clear the list during this loop.
  for (const MethodBinding& binding : bindings)
    if (binding.method->parameters.empty() && WasKeyPressed(binding.shortcut)) binding.Run({});
}

void DevMenuUI::MethodBinding::Run(const std::vector<std::string>& arguments) const {
  if (!target || !target->IsActive()) return;
  if (auto* character = target->Get<BaseCharacterController>(); character && character->IsDead()) return;
  // Each value has its own allocation, so the addresses in `places` hold while the list grows, and
  // until the call is done.
  std::vector<std::unique_ptr<AnyValue>> values;
  std::vector<void*> places;
  for (size_t i = 0; i < arguments.size(); ++i) {
    const Type& type = *method->parameters[i];
    places.push_back(values.emplace_back(std::make_unique<AnyValue>(type))->Get());
    // "abc" for a whole number fails to read, so the argument is read from 0 instead.
    if (!ReadSingle(type, places.back(), arguments[i])) ReadSingle(type, places.back(), 0);
  }
  method->call(target.Get(), places.data());
}

}  // namespace Varnholt
