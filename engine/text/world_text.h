/// A text that stands in the world: damage numbers, names over heads. Its letters are as large as its style says, in
/// units of its object, whose place is the middle of the text.
#pragma once
#include "engine/scenes/component.h"
#include "engine/text/text.h"
#include "engine/ui/draw.h"

namespace Engine {

struct View;

class WorldText : public Component {
public:
  WorldText();

  const std::string& Text() const { return text; }
  void SetText(std::string text);
  const TextStyle& Style() const { return style; }
  void SetStyle(const TextStyle& style);

  Corners colors;  // of each letter
  float alpha = 1;
  Ref<TextLook> look;
  bool facesCamera = true;

  /// Around its letters, in units of its object: up to date at once.
  Rect Box();

  void OnEnable() override;
  void OnDisable() override;

private:
  friend class WorldTexts;
  const TextLayout& Letters();

  std::string text;
  TextStyle style;
  TextLayout letters;
  FIELDS(WorldText, text, style, colors, alpha, look, facesCamera)
};

}  // namespace Engine
