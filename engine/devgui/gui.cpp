/*
 * Draws immediate-mode elements with Dear ImGui inside one window over the whole screen. The first
 * element of a frame reaches Open, which passes on the touch and starts the library's frame; the
 * Flush phase ends and renders it, and the canvas hook then paints the result. Labels and
 * touchable elements also record their places, and Flush moves these records to `shown`, so that
 * touches in the next frame are matched against what was last on the screen. Focus, cover and
 * frame numbers are shared through `state`.
 */
#include "engine/devgui/gui.h"

#include <imgui/imgui.h>
#include <imgui/imgui_internal.h>

#include "engine/assets/files.h"
#include "engine/devgui/painter.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/window.h"
#include "engine/input/keys.h"
#include "engine/input/sight.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"
#include "engine/reflection/static.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/input_field.h"

namespace Engine::Gui {

constexpr float fontPixels = 40;  // as drawn once; every size is made of it
constexpr float padding = 8;
constexpr int shadow = 3;         // of letters, in pixels of the font
constexpr float darkness = 0.8f;  // of that
constexpr Color rimColor{1, 1, 1, 0.4f};
constexpr float rim = 3;  // around what can be touched
constexpr Vec2 leastSize{1080, 1920};
constexpr float reach = 25;  // beside an element
constexpr ImGuiWindowFlags bare = ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground |
                                  ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoSavedSettings | ImGuiWindowFlags_NoNav;

/// What shows there.
struct Place {
  Rect area;
  std::string text;
  bool isControl = true;  // a finger can meet it

  // The library counts the far edge as outside, hence the 1: in an area from 10 to 310, a point at
  // 330 becomes 309.
  Vec2 Clamp(Vec2 point) const { return glm::clamp(point, area.min, area.Max() - Vec2(1)); }
};

struct State {
  Skin skin;
  std::vector<Place> places, shown;  // of this frame so far, and of the last one
  int frame = -1;                    // the last one in which somebody drew
  std::optional<Vec2> focused;       // place of the text field that is typed into
  bool isTyping = false;             // some field was, in this frame
  int covered = -1;                  // the last frame in which something lay over all this
  int order = INT_MAX;               // canvases in front of it do
};
static Static<State> state;

Skin& GetSkin() { return state->skin; }

// ---- units

static float PixelsPerUnit() {
  // The smaller ratio keeps both least sizes: 2160 x 2400 pixels give 2 and 1.25, so 1.25 pixels
  // per unit and a screen of 1728 x 1920 units.
  const Vec2 fit = Vec2(Window::Size()) / leastSize;
  return Window::IsOpen() ? std::min(fit.x, fit.y) : 1;
}
Vec2 Size() { return Vec2(Window::Size()) / PixelsPerUnit(); }

static Vec2 FromOtherEnd(Vec2 place) { return {place.x, float(Window::Size().y) - place.y}; }
Vec2 PlaceOf(Vec2 pixel) { return FromOtherEnd(pixel) / PixelsPerUnit(); }

/// The element that a finger means there.
static const Place* Nearest(Vec2 point) {
  const Place* nearest = nullptr;
  float least = reach;
  // A point inside has distance 0. The `<=` lets the later of two equals win, which is the one
  // drawn on top; labels, at FLT_MAX, are never within reach.
  for (const Place& place : state->shown) {
    const float distance = place.isControl ? glm::distance(point, place.Clamp(point)) : FLT_MAX;
    if (distance <= least) least = distance, nearest = &place;
  }
  return nearest;
}

// ---- a frame

/// That of the game where there is one, else the library's own.
static void AddFont(ImFontAtlas& fonts) {
  ImFontConfig look;
  look.SizePixels = fontPixels;
  // Keeps one texel per font pixel, which AddShadows relies on when it widens quads and texture
  // coordinates by the same number.
  look.OversampleH = 1;
  // The atlas then makes its own copy of the file's bytes, so they needn't last until Build.
  look.FontDataOwnedByAtlas = false;
  std::optional<Bytes> file = PackedFile("fonts/latin.ttf");
  if (!file) return void(fonts.AddFontDefault(&look));
  // Static because the atlas keeps the pointer and reads the ranges only in Build, after this
  // function has returned.
  static ImVector<ImWchar> letters;
  ImFontGlyphRangesBuilder ranges;
  ranges.AddRanges(fonts.GetGlyphRangesVietnamese());
  ranges.AddRanges(fonts.GetGlyphRangesCyrillic());
  ranges.BuildRanges(&letters);
  fonts.AddFontFromMemoryTTF(const_cast<std::byte*>(file->data()), int(file->size()), fontPixels, &look, letters.Data);
}

/// Each letter has its shadow in the picture of the font, so that it is drawn once.
static void AddShadows(ImFontAtlas& fonts) {
  unsigned char *letters, *colors;
  int width, height;
  fonts.GetTexDataAsAlpha8(&letters, &width, &height);
  // The library keeps this buffer and gives the painter the same one, so writing into it is
  // enough. The alpha picture stays as it was, the source for letters and shadows.
  fonts.GetTexDataAsRGBA32(&colors, &width, &height);
  const auto addTo = [&](int x, int y, bool isBelowLetter) {
    const float light = letters[y * width + x] / 255.0f;
    const float dark = isBelowLetter ? letters[(y - shadow) * width + x - shadow] / 255.0f * darkness : 0;
    // A white letter over a black shadow: light 0.5 and dark 0.8 give an alpha of 0.5 + 0.8 * 0.5
    // = 0.9 and a grey of 0.5 / 0.9 = 0.56. The text colour multiplies this later, so the shadow
    // stays black.
    const float all = light + dark * (1 - light);
    if (all <= 0) return;
    unsigned char* color = colors + 4 * (y * width + x);
    color[0] = color[1] = color[2] = uint8_t(255 * light / all);
    color[3] = uint8_t(255 * all);
  };
  const Vec2 size(width, height);
  for (ImFontGlyph& letter : fonts.Fonts[0]->Glyphs) {
    if (!letter.Visible) continue;
    const Int2 begin = glm::round(Vec2(letter.U0, letter.V0) * size);
    const Int2 end = glm::min(Int2(glm::round(Vec2(letter.U1, letter.V1) * size)) + shadow, Int2(width, height));
    for (int y = begin.y; y < end.y; ++y)
      for (int x = begin.x; x < end.x; ++x) addTo(x, y, x >= begin.x + shadow && y >= begin.y + shadow);
    // The quad and its part of the picture grow alike, or letters would be squeezed to make room
    // for the shadow.
    letter.X1 += shadow, letter.Y1 += shadow;
    letter.U1 += shadow / size.x, letter.V1 += shadow / size.y;
  }
}

static void Create() {
  ImGui::CreateContext();
  ImGuiIO& io = ImGui::GetIO();
  io.IniFilename = nullptr;
  // Must be set before Build: it leaves a gap between letters, so that the shadow of one doesn't
  // run into the next.
  io.Fonts->TexGlyphPadding = shadow + 1;
  AddFont(*io.Fonts);
  io.Fonts->Build();
  AddShadows(*io.Fonts);
  ImGui::GetStyle().WindowPadding = {0, 0};
}

static void PassOnTouch(ImGuiIO& io) {
  const Touch* touch = TakenTouches().empty() ? nullptr : &TakenTouches().front();
  // The library's sign for no pointer. A lifted finger still gets its position below, so that the
  // release lands on the element and clicks it; a cancelled one doesn't.
  io.MousePos = {-FLT_MAX, -FLT_MAX};
  io.MouseDown[0] = touch && !touch->IsOver();
  if (!touch || touch->phase == TouchPhase::Cancel) return;
  Vec2 point = PlaceOf(touch->position);
  if (const Place* meant = Nearest(point)) point = meant->Clamp(point);
  io.MousePos = {point.x, point.y};
}

/// The first call in a frame opens it.
static ImDrawList& Open() {
  if (!ImGui::GetCurrentContext()) Create();
  if (state->frame != Time::FrameCount()) {
    state->frame = Time::FrameCount();
    state->isTyping = false;
    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = {Size().x, Size().y};
    io.DisplayFramebufferScale = {PixelsPerUnit(), PixelsPerUnit()};
    io.DeltaTime = std::max(Time::FrameUnscaled(), 1e-4f);
    PassOnTouch(io);
    if (ImGui::GetCurrentContext()->WithinFrameScope) ImGui::End(), ImGui::EndFrame();  // a game ended in its middle
    ImGui::NewFrame();
    ImGui::SetNextWindowPos({0, 0});
    ImGui::SetNextWindowSize(io.DisplaySize);
    ImGui::Begin("all", nullptr, bare);
  }
  return *ImGui::GetWindowDrawList();
}

static bool IsUsed() { return state->frame == Time::FrameCount(); }

// Keeps a frame number instead of a flag, so it lapses by itself unless called again.
void Cover() { state->covered = Time::FrameCount(); }
static bool IsCovered() { return state->covered == Time::FrameCount() && !state->isTyping; }

void StayBehind(int order) { state->order = order; }
static bool IsCanvasInFront() {
  return std::ranges::any_of(Canvases::All(), [](const Canvas* canvas) {
    // A canvas without an order counts as 0. Until StayBehind is called, the order is INT_MAX and
    // no canvas can be in front.
    return canvas->Order().value_or(0) > state->order &&
           std::ranges::any_of(Canvases::ShownOn(*canvas), &Graphic::StopsTouches);
  });
}

/// Also when nothing is drawn, as while nobody looks.
static const AtPhase finish(Phase::Flush, [] {
  // Has to come before IsCovered is asked, which decides whether `shown` is emptied. With it
  // empty, no touch is taken and no sight is listed.
  if (IsUsed() && IsCanvasInFront()) Cover();
  state->shown = std::exchange(state->places, {});
  if (IsCovered()) state->shown.clear();
  // Typing ends when the focused field got Return or wasn't drawn in this frame.
  if (state->focused && !(IsUsed() && state->isTyping)) {
    state->focused.reset();
    Typing::End();
  }
  if (!IsUsed()) return;
  ImGui::End();
  ImGui::Render();
});

static const AtCanvases overAll(
    [](const View* view) {
      // Render makes the draw data during the flush, so this has to run after it in the same
      // frame.
      if (!view && IsUsed() && !IsCovered()) PaintGui(*ImGui::GetDrawData());
    },
    100);

// ---- to the game below

static const TouchTaker taker([](Vec2 position) { return Nearest(PlaceOf(position)) != nullptr; });

constexpr int inFront = -100;
static const SightSource elements(inFront, [](std::vector<Sight>& sights) {
  for (auto place = state->shown.rbegin(); place != state->shown.rend(); ++place) {
    // On 1080 x 1920 pixels, a button at {10, 10} of size {300, 60} has its middle at (160, 40),
    // which is given as (160, 1880) from the bottom.
    const Vec2 middle = place->area.Center() * PixelsPerUnit();
    sights.push_back({nullptr, place->text, FromOtherEnd(middle), place->isControl});
  }
});

// ---- drawing

static ImVec2 Corner(Vec2 place) { return {place.x, place.y}; }
static ImU32 ToNumber(const Color& color) {
  return ImGui::ColorConvertFloat4ToU32({color.r, color.g, color.b, color.a});
}

static void DrawBack(const Rect& place, float bright = 0) {
  Color color = state->skin.background;
  color.r += bright, color.g += bright, color.b += bright;
  Open().AddRectFilled(Corner(place.min), Corner(place.Max()), ToNumber(color), padding);
  if (bright > 0) Open().AddRect(Corner(place.min), Corner(place.Max()), ToNumber(rimColor), padding, 0, rim);
}

static void DrawText(const Rect& place, std::string_view text, const Style& style) {
  const char *begin = text.data(), *end = begin + text.size();
  ImDrawList& list = Open();
  ImFont* font = ImGui::GetFont();
  ImVec2 size = font->CalcTextSizeA(float(style.fontSize), FLT_MAX, place.size.x, begin, end);
  Vec2 corner = place.min, room = place.size - Vec2(size.x, size.y);
  if (style.align == Align::TopCenter || style.align == Align::Center) corner.x += room.x / 2;
  if (style.align == Align::MiddleLeft || style.align == Align::Center) corner.y += room.y / 2;
  list.AddText(font, float(style.fontSize), Corner(corner), ToNumber(style.text), begin, end, place.size.x);
}

/// One line; of one that is too long, the end.
static void DrawTyped(const Rect& place, std::string_view text, const Style& style) {
  const char *begin = text.data(), *end = begin + text.size();
  ImDrawList& list = Open();
  ImFont* font = ImGui::GetFont();
  ImVec2 size = font->CalcTextSizeA(float(style.fontSize), FLT_MAX, 0, begin, end);
  Vec2 room = place.size - Vec2(size.x, size.y);
  list.PushClipRect(Corner(place.min), Corner(place.Max()), true);
  // Text 500 wide in a place of 300 starts 200 further left, so its end shows and the clip cuts
  // its start; shorter text begins at the left edge.
  list.AddText(font, float(style.fontSize), Corner(place.min + Vec2(std::min(room.x, 0.0f), room.y / 2)),
               ToNumber(style.text), begin, end);
  list.PopClipRect();
}

// ---- elements

/// What lies at one place is one element from frame to frame.
static bool Touched(const Rect& place, std::string_view text) {
  Open();
  state->places.push_back({place, std::string(text)});
  ImGui::SetCursorScreenPos(Corner(place.min));
  // The identity comes from the corner alone, so an element keeps it while its text changes, as in
  // typing. Two elements whose corners agree in whole units would share one.
  ImGui::PushID(int(place.min.x));
  ImGui::PushID(int(place.min.y));
  bool clicked = ImGui::InvisibleButton("element", Corner(glm::max(place.size, Vec2(1))));
  ImGui::PopID();
  ImGui::PopID();
  return clicked;
}

void Box(const Rect& place, std::string_view title) {
  DrawBack(place);
  DrawText(place, title, state->skin.box);
}

void Label(const Rect& place, std::string_view text, const Style& style) {
  DrawText(place, text, style);
  state->places.push_back({place, std::string(text), false});
}

bool Button(const Rect& place, std::string_view text, const Style& style) {
  bool clicked = Touched(place, text);
  // This asks about the library's last item, so no other item may come between Touched and here.
  DrawBack(place, ImGui::IsItemActive() ? 0.3f : 0.1f);
  DrawText(place, text, style);
  return clicked;
}

bool Toggle(const Rect& place, bool on, std::string_view text, const Style& style) {
  if (Touched(place, text)) on = !on;
  float side = std::min(place.size.y, float(style.fontSize));
  Rect square{{place.min.x, place.Center().y - side / 2}, Vec2(side)};
  DrawBack(place);
  DrawBack(square, 0.3f);
  Rect tick = square.Inset(side / 4);
  if (on) Open().AddRectFilled(Corner(tick.min), Corner(tick.Max()), ToNumber(style.text), side / 8);
  Vec2 beside(side + padding, 0);
  DrawText({place.min + beside, place.size - beside}, text, style);
  return on;
}

/// True when Return was among what was typed.
static bool TakeStrokes(std::string& text) {
  for (const Typing::Stroke& stroke : Typing::Strokes()) {
    text += stroke.text;
    if (stroke.key == Key::Return) return true;
    // Backspace removes one UTF-8 character: of é, bytes C3 A9, the loop drops A9, whose top bits
    // are 10, and then C3 goes.
    if (stroke.key != Key::Backspace) continue;
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();  // the rest of a longer character
    if (!text.empty()) text.pop_back();
  }
  return false;
}

/// Or a field of the game below would get the same letters.
static void TakeKeyboard() {
  Node* selected = SelectedElement();
  if (auto* field = selected ? selected->Get<InputField>() : nullptr) field->Leave();
}

bool TextField(const Rect& place, std::string& text, bool takesFocus, const Style& style) {
  if (Touched(place, text) || takesFocus) {
    // Moving from one field to another keeps the typing that has begun; Flush ends it.
    if (!state->focused) Typing::Begin();
    state->focused = place.min;
  }
  bool isFocused = state->focused == place.min;
  if (isFocused) TakeKeyboard();
  bool hasReturned = isFocused && TakeStrokes(text);
  // Return leaves this unset, so Flush drops the focus. The `|=` keeps what another field set
  // earlier in the frame.
  state->isTyping |= isFocused && !hasReturned;
  DrawBack(place, isFocused ? 0.2f : 0.1f);
  DrawTyped({place.min + Vec2(padding, 0), place.size - Vec2(2 * padding, 0)}, text + (isFocused ? "_" : ""), style);
  return hasReturned;
}

}  // namespace Engine::Gui
