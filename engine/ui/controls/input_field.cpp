/*
 * Edits one line of UTF-8 text at a caret that is kept as a byte position between whole letters.
 * While focused, OnFrame hands each stroke to Take for its text and then to Answer for its key.
 * Every change of the text passes through SetText, which puts the caret at the end and tells the
 * listeners, so Take and Erase set the caret again afterwards. Focus lasts as long as this object
 * stays the selected element.
 */
#include "engine/ui/controls/input_field.h"

#include "engine/time/clock.h"

namespace Engine {

constexpr float blinkTime = 1.0f;    // seconds from one appearance of the caret to the next
constexpr float halfLetter = 0.35f;  // of its size

// ---- letters of UTF-8 texts

static bool IsInside(char byte) { return (byte & 0xc0) == 0x80; }
// Steps over the bytes that continue a letter: in "aé", of three bytes, it goes from 1 to 3. At
// the end it stays there, so Delete has nothing to erase.
static size_t Next(std::string_view text, size_t at) {
  while (++at < text.size() && IsInside(text[at])) {
  }
  return std::min(at, text.size());
}
static size_t Previous(std::string_view text, size_t at) {
  // The step back comes before the test, so it stops on the first byte of a letter: in "aé" from 3
  // to 1.
  while (at > 0 && IsInside(text[--at])) {
  }
  return at;
}
static int CountLetters(std::string_view text) { return int(text.size()) - int(std::ranges::count_if(text, IsInside)); }

// ---- what it shows

void InputField::OnWake() {
  Control::OnWake();
  place = text.size();
  Show();
}

void InputField::SetText(std::string next) {
  if (text == next) return;
  text = std::move(next);
  place = text.size();
  Show();
  change.Run(*node, text);
  changed(text);
}

void InputField::Show() {
  if (label) label->SetText(text);
  if (hint) hint->node->SetActive(text.empty() && !isFocused);
  blink = 0;
  ShowCaret();
}

void InputField::ShowCaret() {
  if (!caret) return;
  // Seen in the first half of each period, so setting blink to 0 shows it at once.
  caret->node->SetActive(isFocused && std::fmod(blink, blinkTime) < blinkTime / 2);
  if (!isFocused || !label) return;
  const TextLayout& letters = label->Letters();
  size_t index = size_t(CountLetters(std::string_view(text).substr(0, place)));
  Vec2 at{letters.Box().min.x, label->Box().size.y / 2};
  if (!letters.Glyphs().empty()) {
    // Looks for the letter before the caret, or the first one when the caret is at the start. If
    // no glyph has that number, the last one serves.
    auto last = std::ranges::find(letters.Glyphs(), index - (index > 0), &TextGlyph::number);
    if (last == letters.Glyphs().end()) --last;
    // After a letter read from the left the caret stands at its right side, after one read from
    // the right at its left; at the start of the text it is the other way round.
    at = last->pen + Vec2((index > 0) != last->IsReadFromRight() ? last->width : 0, last->size * halfLetter);
  }
  caret->node->SetPosition(label->node->ToWorld({label->Box().min + at, 0}));
}

// ---- typing

void InputField::Focus() {
  if (isFocused || !IsInteractable()) return;
  isFocused = true;
  place = text.size();
  // Must be selected before the next OnFrame, which leaves as soon as something else is.
  SelectElement(node);
  Typing::Begin();
  Show();
}

void InputField::Leave() {
  // The flag falls before the listeners run, so a second call, such as from OnDisable, ends
  // nothing twice.
  if (!std::exchange(isFocused, false)) return;
  Typing::End();
  Show();
  end.Run(*node, text);
  ended(text);
}

void InputField::OnClick(const Pointer&) { Focus(); }

bool InputField::Fits(char letter) const {
  // Bytes of longer letters are negative where char is signed and would be refused without the
  // cast. Only control characters fall out.
  if (accepts == Typed::Anything) return static_cast<unsigned char>(letter) >= ' ';
  return (letter >= '0' && letter <= '9') || (accepts == Typed::Number && (letter == '.' || letter == '-'));
}

void InputField::Take(std::string_view typed) {
  std::string next = text;
  size_t at = place;
  for (size_t from = 0, to; from < typed.size(); from = to) {
    to = Next(typed, from);
    // Counts what this stroke has added so far: with a limit of 3, "ab" and a typed "cd" give
    // "abc". Text from SetText is not cut.
    if (!Fits(typed[from]) || (longest > 0 && CountLetters(next) >= longest)) continue;
    next.insert(at, typed.substr(from, to - from));
    at += to - from;
  }
  SetText(std::move(next));
  place = at;
}

void InputField::Erase(size_t from, size_t to) {
  if (from == to) return;
  std::string next = text;
  next.erase(from, to - from);
  SetText(std::move(next));
  place = from;
}

void InputField::Answer(Key key) {
  switch (key) {
    case Key::Backspace:
      return Erase(Previous(text, place), place);
    case Key::Delete:
      return Erase(place, Next(text, place));
    case Key::Left:
      place = Previous(text, place);
      break;
    case Key::Right:
      place = Next(text, place);
      break;
    case Key::Home:
      place = 0;
      break;
    case Key::End:
      place = text.size();
      break;
    case Key::Return:
    case Key::Escape:
      return Leave();
    default:
      return;
  }
  blink = 0;
}

void InputField::OnFrame() {
  if (!isFocused) return;
  if (SelectedElement() != node) return Leave();
  for (const Typing::Stroke& stroke : Typing::Strokes()) {
    Take(stroke.text);
    Answer(stroke.key);
    // Return, Escape or a listener may have ended the typing; the strokes left over are dropped.
    if (!isFocused) return;
  }
  blink += Time::FrameUnscaled();
  ShowCaret();
}

}  // namespace Engine
