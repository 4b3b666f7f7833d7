/// Texts of the interface.
#pragma once
#include "engine/events/event.h"
#include "engine/text/text.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout.h"

namespace Engine {

ASSET_FOLDER(text_looks, TextLook)

/// A text with markup, see text.h. It takes part in layouts with the size that its text needs.
class Label : public Graphic, public Measured {
public:
  const std::string& Text() const { return text; }
  void SetText(std::string text);
  const TextStyle& Style() const { return style; }
  void SetStyle(const TextStyle& style);
  void SetFontSize(float size);

  /// Outline and shadow of its letters. Several labels may share one look; `OwnLook` makes a copy for this one alone.
  const Ref<TextLook>& Look() const { return look; }
  void SetLook(const Ref<TextLook>& look);
  TextLook& OwnLook();

  /// All in one line, or wrapped at its own width when its style says so.
  Vec2 PreferredSize() const;
  /// Every letter at its place, as it is now.
  const TextLayout& Letters();
  /// Around its letters, in its own units.
  Rect TextBox() { return {Box().min + Letters().Box().min, Letters().Box().size}; }
  /// After its text has changed, before the layout and the drawing of that frame.
  Event<> beforeDrawing;

  bool TakesRoom() const override { return !text.empty() || Layout::HasOwnSize(Area(), Axis::Horizontal); }
  float WantedSize(Axis axis) override;
  bool CanShrink() const override { return style.smallest > 0; }
  void Draw(DrawList& list) override;
  void OnEdited() override { Changed(); }

private:
  void Changed();

  std::string text;
  TextStyle style;
  Ref<TextLook> look;
  std::shared_ptr<TextLook> own;
  TextLayout letters;
  FIELDS(Label, text, style, look)
  METHODS(Label, SetText)
};

}  // namespace Engine
