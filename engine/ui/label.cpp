/*
 * Changes of text, style or font size go through Changed, which queues the label for its listeners
 * and asks for a new layout and a redraw. Changes of the look only redraw. The queue is worked off
 * in the Cameras phase.
 */
#include "engine/ui/label.h"

#include "engine/loop/loop.h"

namespace Engine {

static std::vector<Ref<Label>> changed, told;

static void TellBeforeDrawing() {
  // Swapped before the walk, so a label that a listener changes waits for the next turn and does
  // not grow the list being walked.
  told.clear();
  told.swap(changed);
  for (const Ref<Label>& label : told)
    if (label) label->beforeDrawing();
}
static const AtPhase telling(Phase::Cameras, &TellBeforeDrawing);

void Label::Changed() {
  if (!beforeDrawing.IsEmpty()) changed.push_back(this);
  if (Rectangle* area = Get<Rectangle>()) Layout::Remeasure(*area);
  Redraw();
}

void Label::SetText(std::string next) {
  if (text == next) return;
  text = std::move(next);
  Changed();
}

void Label::SetStyle(const TextStyle& next) {
  if (style == next) return;
  style = next;
  Changed();
}

void Label::SetFontSize(float size) {
  if (style.size == size) return;
  style.size = size;
  Changed();
}

void Label::SetLook(const Ref<TextLook>& next) {
  look = next;
  own = nullptr;
  Redraw();
}

TextLook& Label::OwnLook() {
  if (!own) {
    own = std::make_shared<TextLook>();
    if (look) Copy(TypeOf<TextLook>(), own.get(), look.Get());
  }
  // Asked for at each call; writing later through a kept reference asks for none.
  Redraw();
  return *own;
}

Vec2 Label::PreferredSize() const { return Engine::PreferredSize(text, style, style.wrap ? Area().Width() : 0); }

float Label::WantedSize(Axis axis) {
  if (axis == Axis::Horizontal) return Engine::PreferredSize(text, style).x;
  // The height depends on the width, which has to be settled before.
  return Engine::PreferredSize(text, style, Area().Width()).y;
}

const TextLayout& Label::Letters() {
  letters.Set(text, style, Area().Size());
  return letters;
}

void Label::Draw(DrawList& list) {
  static const TextLook plain;
  if (text.empty()) return;
  list.Text(Box().min, Letters(), own ? *own : look ? *look : plain, GetPaint());
}

}  // namespace Engine
