/*
 * Turns marked-up text into a stream of letters and pictures, each with the size, weight and
 * colour in force at its place. Next first lets TakeTag consume the tags at the read position,
 * which open and close values on three stacks; the tops of these stacks then dress the letter.
 * What TakeTag refuses is read as ordinary letters from its '<' on. PlainText runs the same reader
 * and keeps only the letters.
 */
#include "engine/text/markup.h"

#include "engine/base/color.h"
#include "engine/data/numbers.h"
#include "engine/text/letters.h"
#include "engine/text/text.h"

namespace Engine {

// In bytes, counted from the '<'. A stray '<' in a long text so costs a short search, not one to
// the end.
constexpr size_t longestTag = 128;

static std::string_view WithoutQuotes(std::string_view value) {
  bool quoted = value.size() >= 2 && value.front() == '"' && value.back() == '"';
  return quoted ? value.substr(1, value.size() - 2) : value;
}

bool Markup::Next(MarkupLetter& next) {
  next = {};
  bool isLetter = false;
  while (readsTags && place < text.size() && text[place] == '<' && TakeTag(next, isLetter))
    if (isLetter) break;
  if (!isLetter) {
    if (place >= text.size()) return false;
    next.letter = TakeLetter(text, place);
    if (next.letter == '\r' || next.letter == 0) return Next(next);  // 0 would stand for a picture
  }
  next.size = sizes.Last() ? *sizes.Last() : size;
  next.bold = bolds.count > 0;
  next.isColored = colors.Last();
  if (next.isColored) next.color = *colors.Last();
  return true;
}

/// Takes what stands at `place` if it is a tag. Some are letters themselves.
bool Markup::TakeTag(MarkupLetter& next, bool& isLetter) {
  size_t end = text.substr(0, place + longestTag).find('>', place);
  if (end == std::string_view::npos) return false;
  std::string_view tag = text.substr(place + 1, end - place - 1);
  auto value = [&](std::string_view name) { return WithoutQuotes(tag.substr(name.size())); };

  if (tag == "br") {
    next.letter = '\n';
    isLetter = true;
  } else if (tag.starts_with("sprite=") || tag.starts_with("sprite name=")) {
    // A view into the text given to Markup, so that text must outlive the letter.
    next.sprite = value(tag[6] == '=' ? "sprite=" : "sprite name=");
    isLetter = true;
  } else if (tag == "b") {
    bolds.Push(true);
  } else if (tag == "/b") {
    bolds.Pop();
  } else if (tag == "/color") {
    colors.Pop();
  } else if (tag == "/size") {
    // With nothing open this changes nothing, but the tag is still swallowed.
    sizes.Pop();
  } else if (!(tag.starts_with("color=") && OpenColor(value("color="))) &&
             !(tag.starts_with("size=") && OpenSize(value("size=")))) {
    return false;
  }
  place = end + 1;
  return true;
}

bool Markup::OpenColor(std::string_view value) {
  auto color = ColorFromText(value);
  if (color) colors.Push(*color);
  return color.has_value();
}

bool Markup::OpenSize(std::string_view value) {
  const bool isShare = value.ends_with('%');
  if (isShare) value.remove_suffix(1);
  const std::optional<float> number = TextToNumber<float>(value);
  // Written as !(x >= 0) so that NaN is refused too.
  if (!number || !(*number >= 0) || *number > 10000) return false;
  // A share is of the base size, not of the enclosing tag: at base 36, 50% inside <size=20> gives
  // 18.
  sizes.Push(isShare ? size * *number / 100 : *number);
  return true;
}

std::string PlainText(std::string_view text) {
  std::string plain;
  Markup markup(text, 1);
  for (MarkupLetter next; markup.Next(next);)
    if (next.letter) AddLetter(plain, next.letter);
  return plain;
}

}  // namespace Engine
