// The steps that look at the screen.
#include "engine/files/files.h"
#include "engine/graphics/textures/image.h"
#include "engine/graphics/window.h"
#include "engine/input/sight.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "tests/drivers/testbed.h"

using namespace Engine;

// The game plays on while it waits, and the step ends as soon as the text is there; only when the
// seconds run out does it fail.
static void WaitForText(Testbed& game, const Step& step) {
  if (!game.RunUntil([&] { return IsTextOnScreen(step.texts[0]); }, step.numbers[0]))
    throw Problem("the text did not come");
  game.RunFrames();  // a text that has just come is not yet drawn, and may not stand at its place
}
static const StepForm waitStep("wait TEXT SECONDS", "until it is on the screen, at most so long", WaitForText);

static void WaitUntilGone(Testbed& game, const Step& step) {
  if (!game.RunUntil([&] { return !IsTextOnScreen(step.texts[0]); }, step.numbers[0]))
    throw Problem("the text is still there");
}
static const StepForm goneStep("gone TEXT SECONDS", "until it has left the screen, at most so long", WaitUntilGone);

static const StepForm seeStep("see TEXT", "it is there now", [](Testbed&, const Step& step) {
  if (!IsTextOnScreen(step.texts[0])) throw Problem("there is no such text");
});

static const StepForm notStep("not TEXT", "it isn't", [](Testbed&, const Step& step) {
  if (IsTextOnScreen(step.texts[0])) throw Problem("the text is there");
});

// The step behind "then" is run like a line of its own. Without the text nothing happens, and that
// is no failure.
static const StepForm ifStep("if TEXT then STEP", "only when it is there now", [](Testbed& game, const Step& step) {
  if (IsTextOnScreen(step.texts[0])) game.Do(step.texts[1]);
});

static const StepForm passStep("pass SECONDS", "the player only watches",
                               [](Testbed& game, const Step& step) { game.RunFor(step.numbers[0]); });

static const StepForm frameRateStep("frame-rate N",
                                    "until the next start, as on a slow phone; long fights are over sooner",
                                    [](Testbed&, const Step& step) {
                                      // "frame-rate 20" makes each frame last 0.05 seconds,
                                      // however long it really takes.
                                      Engine::Time::SetFixedFrame(float(1 / step.numbers[0]));
                                    });

static const StepForm unseenStep("unseen", "hardly anything is drawn from now on, which takes a fifth less time",
                                 [](Testbed& game, const Step&) { game.framesToPicture = 100000; });

static const StepForm shotStep("shot FILE", "a picture of the screen", [](Testbed& game, const Step& step) {
  if (!game.TakePicture(step.texts[0])) throw Problem("the picture can't be written");
});

static void CoverEdges(Testbed& game, const Step& step) {
  // The numbers count on a screen 1080 wide: in a window of 540 the unit is 0.5, and "notch 100
  // 40" covers 50 pixels at the top and 20 at the bottom.
  const float unit = float(Window::Size().x) / 1080;
  Window::SetSafeEdges({.top = float(step.numbers[0]) * unit, .bottom = float(step.numbers[1]) * unit});
  game.RunFrames(2);
}
static const StepForm notchStep("notch N N",
                                "until the next start the device covers so much at the top and at the bottom of a "
                                "screen that counts as 1080 wide",
                                CoverEdges);

// Sights without a node or a canvas are left out, and so are those on a canvas that SeenBy gives
// something for. The rest count when they have a text or a control.
static bool IsReadOrPressed(const Sight& sight) {
  const Canvas* canvas = sight.node ? Canvas::Of(*sight.node) : nullptr;
  return canvas && !canvas->SeenBy() && (!sight.text.empty() || sight.node->Get<Control>());
}

static void CheckEdges(Testbed&, const Step&) {
  const Window::Edges covered = Window::SafeEdges();
  // Heights count from the bottom up: in a window 2400 high with 100 covered at the top, whatever
  // is placed above 2300 is hidden. Only that one point is compared, not how far a thing reaches.
  const float top = float(Window::Size().y) - covered.top;
  // Gathers all of them before it throws, so that one run names everything that is covered.
  std::string hidden;
  for (const Sight& sight : LookAtScreen())
    if (IsReadOrPressed(sight) && (sight.place.y > top || sight.place.y < covered.bottom))
      hidden += "\n  " + sight.node->name + " " + sight.text;
  if (!hidden.empty()) throw Problem("the notch covers" + hidden);
}
static const StepForm clearStep("clear of the notch", "nothing to read or to press lies under it", CheckEdges);

// Kept with the testbed as pixels, so earlier pictures don't lose quality by being packed as JPEG
// again and again.
struct Strip {
  Image pictures;
};
constexpr int stripGap = 10;  // pixels, white

// The height is that of the right picture, and rows of the left are read up to it, so the left
// must not be lower. Two pictures 540 wide give 1090 with the gap, and a third makes it 1640.
static Image SideBySide(Image left, const Image& right) {
  if (left.IsEmpty()) return right;
  Image both{{left.size.x + stripGap + right.size.x, right.size.y}, {}};
  // All white at first; the gap stays so because neither copy touches it.
  both.pixels.resize(both.RowSize() * size_t(both.size.y), 255);
  for (int y = 0; y < both.size.y; ++y) {
    std::copy_n(left.Row(y), left.RowSize(), both.Row(y));
    // Set against the end of the row, which leaves the gap between the two.
    std::copy_n(right.pixels.data() + right.RowSize() * size_t(y), right.RowSize(),
                both.Row(y) + both.RowSize() - right.RowSize());
  }
  return both;
}

// The file first takes the single picture, which is read back, joined to the strip and overwritten
// with the whole. There is one strip for the testbed, not one for each file: another name gets the
// earlier pictures as well.
static void AddToStrip(Testbed& game, const Step& step) {
  const std::string& file = step.texts[0];
  if (!game.TakePicture(file)) throw Problem("the picture can't be written");
  const std::string bytes = Files::Read(file).value();
  Image& strip = game.Kept<Strip>().pictures;
  strip = SideBySide(std::move(strip), DecodeImage(std::as_bytes(std::span(bytes))));
  const std::vector<std::byte> jpeg = EncodeJpeg(strip);
  if (!Files::Write(file, {reinterpret_cast<const char*>(jpeg.data()), jpeg.size()}))
    throw Problem("the picture can't be written");
}
static const StepForm stripStep("strip FILE", "a picture of the screen, to the right of those already in this JPEG",
                                AddToStrip);
