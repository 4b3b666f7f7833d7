/*
 * Keeps the one window of the program, its graphics context and the picture that is drawn before
 * it is shown. Open starts the driver, makes window and context and prepares the first frame;
 * after that BeginFrame comes before drawing and Present after it. BeginFrame also replaces a lost
 * context, and the counter behind Gpu::Context tells the owners of textures that their old numbers
 * no longer count. ReadPicture serves both PixelAt and SavePicture by reading the framebuffer
 * back.
 */
#include "engine/graphics/window.h"

#include <SDL2/SDL.h>

#include <cstdio>

#include "engine/base/log.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/target.h"
#include "engine/graphics/textures/image.h"
#include "engine/loop/loop.h"

namespace Engine {

constexpr Int2 upright{9, 16}, sizeWithoutDisplay{540, 960};
constexpr int titleBarHeight = 40;  // pixels; nobody tells before there is a window

struct OpenWindow {
  WindowSettings settings;
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  Int2 size{0};
  Window::Edges safe;
  bool lost = false, watched = true;
};
static OpenWindow open;
// Goes up when a context is made and when one is closed, and never down. So a number remembered
// from an earlier context can't match again, and 0 means that there has been none.
static int contexts = 0;

int Gpu::Context() { return contexts; }

/// Memory checks ask this at the end: some drivers keep a little, for good.
extern "C" const char* __lsan_default_suppressions() { return "leak:libgallium"; }

static bool MakeContext() {
  open.context = SDL_GL_CreateContext(open.window);
  if (!open.context) return LogError(std::string("can't draw: ") + SDL_GetError()), false;
  // A new context starts with the defaults of OpenGL, so the settings below are made here, for the
  // first one and after each loss.
  ++contexts;
  open.lost = false;
  SDL_GL_SetSwapInterval(1);
  glDepthFunc(GL_LEQUAL);  // things are painted again where they lie
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  Gpu::ForgetState();
  return true;
}

static void AskForContext() {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 8);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the picture has its own
}

/// Where there is no graphics processor, the threads of the software renderer may still write to what its drawing
/// thread has given back, which ends the game somewhere else. So it gets none, unless somebody asks for them.
static void KeepRendererOnOneThread() { setenv("LP_NUM_THREADS", "0", false); }

/// It stays until the program ends: starting it takes longer than anything else here.
static bool StartDriver() {
  if (SDL_WasInit(SDL_INIT_VIDEO)) return true;
  KeepRendererOnOneThread();
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  AskForContext();
  return SDL_GL_LoadLibrary(nullptr) == 0;
}

/// Where the window goes, and how large it is.
static SDL_Rect ChooseArea(const WindowSettings& settings) {
  SDL_Rect room{};
  // A size that was asked for wins; without one, an offscreen picture or a display that doesn't
  // tell its bounds gets the fixed size.
  if (settings.size.x > 0 || settings.offscreen || SDL_GetDisplayUsableBounds(0, &room) != 0) {
    const Int2 size = settings.size.x > 0 ? settings.size : sizeWithoutDisplay;
    return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y};
  }
  const Int2 size = Window::SizeThatFits({room.w, room.h});
  // Centres picture and title bar together. In a room of 1920 x 1040 the picture is 558 x 992 and
  // starts at 44, which leaves 4 pixels above the bar and 4 below the picture.
  return {room.x + (room.w - size.x) / 2, room.y + (room.h + titleBarHeight - size.y) / 2, size.x, size.y};
}

static bool MakeWindow() {
  const SDL_Rect area = ChooseArea(open.settings);
  open.size = {area.w, area.h};
  uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  open.window = SDL_CreateWindow(open.settings.title.c_str(), area.x, area.y, area.w, area.h, flags);
  if (!open.window) return LogError(std::string("can't open a window: ") + SDL_GetError()), false;
  OnDisplayGone([] {
    LogError("the display has gone; the game saves and ends");
    CloseAll();
  });
  SDL_PumpEvents();  // now the size of its frame is known, which some desktops have put where the picture was to be
  if (!SDL_WINDOWPOS_ISCENTERED(area.x)) SDL_SetWindowPosition(open.window, area.x, area.y);
  return MakeContext();
}

namespace Window {

Target& Picture() {
  static Target picture;
  return picture;
}

/// Without a display the library would quietly draw for nobody.
static bool HasDisplay() {
  std::string_view driver = SDL_GetCurrentVideoDriver();
  return driver != "offscreen" && driver != "dummy";
}

bool Open(const WindowSettings& settings) {
  Close();
  open.settings = settings;
  // The library reads this when its video part starts, and that stays up until the program ends.
  // So the first successful start decides the driver for later windows too.
  if (settings.offscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  if (!StartDriver()) return LogError(std::string("no display: ") + SDL_GetError()), false;
  if (!settings.offscreen && !HasDisplay()) return LogError("no display; --offscreen draws without one"), false;
  if (MakeWindow()) return BeginFrame();
  Close();
  return false;
}

void Close() {
  // The picture's own objects go while their context still exists. Counting up afterwards keeps
  // textures that outlive the window from deleting anything without a context.
  if (open.context) Picture().Release(), SDL_GL_DeleteContext(open.context), ++contexts;
  if (open.window) SDL_DestroyWindow(open.window);
  // Settings, safe edges and being watched return to their defaults too.
  open = OpenWindow();
}

bool IsOpen() { return open.context != nullptr; }

// Needs a current context. The two names are those of Mesa's renderers that run on the main
// processor.
bool HasGraphicsProcessor() {
  std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return name.find("llvmpipe") == name.npos && name.find("softpipe") == name.npos;
}

Int2 SizeThatFits(Int2 room) {
  // Whole steps of 9 x 16 keep the proportions exact; at least one step remains, however small the
  // room.
  return upright * std::max(1, std::min(room.x / upright.x, (room.y - titleBarHeight) / upright.y));
}

Int2 Size() { return open.size; }
Edges SafeEdges() { return open.safe; }
void SetSafeEdges(const Edges& edges) { open.safe = edges; }
SDL_Window* Handle() { return open.window; }
void LoseContext() { open.lost = true; }
void SetWatched(bool watched) { open.watched = watched; }

// Offscreen the new size simply holds. With a window, BeginFrame later takes over the size that
// the desktop really granted.
void Resize(Int2 size) {
  open.size = size;
  if (open.window && !open.settings.offscreen) SDL_SetWindowSize(open.window, size.x, size.y);
}

// Making the context current is also the test whether it still works.
static bool IsContextLost() { return open.lost || !open.context || SDL_GL_MakeCurrent(open.window, open.context) != 0; }

static bool Renew() {
  LogWarning("the graphics context was lost; making a new one");
  if (open.context) SDL_GL_DeleteContext(open.context);
  open.context = nullptr;
  return MakeContext();
}

bool BeginFrame() {
  // Being watched is asked before the context, so that none is renewed while nobody looks.
  if (!open.window || !open.watched || (IsContextLost() && !Renew())) return false;
  // On dense displays the window is measured in larger units than pixels, so the drawable size is
  // what counts.
  if (!open.settings.offscreen) SDL_GL_GetDrawableSize(open.window, &open.size.x, &open.size.y);
  if (open.size.x < 1 || open.size.y < 1) return false;  // minimised
  Picture().Prepare(open.size);
  return true;
}

void Present() {
  // There is no window to copy to; the picture stays in its own framebuffer, from where it can be
  // read.
  if (open.settings.offscreen) return glFlush();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, Picture().Framebuffer());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, open.size.x, open.size.y, 0, 0, open.size.x, open.size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  SDL_GL_SwapWindow(open.window);
}

static Image ReadPicture(Int2 from, Int2 size) {
  Image image;
  image.size = size;
  image.pixels.resize(image.RowSize() * size_t(size.y));
  glBindFramebuffer(GL_READ_FRAMEBUFFER, Picture().Framebuffer());
  // OpenGL counts rows from the bottom: in a picture 960 high, the single row at 0 from the top is
  // row 959.
  glReadPixels(from.x, Picture().Size().y - from.y - size.y, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE,
               image.pixels.data());
  image.Flip();
  // What drawing left in the alpha channel would make a saved PNG see-through in places.
  for (size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
  return image;
}

Color PixelAt(Int2 place) {
  Image pixel = ReadPicture(place, {1, 1});
  return {pixel.pixels[0] / 255.0f, pixel.pixels[1] / 255.0f, pixel.pixels[2] / 255.0f, 1};
}

bool SavePicture(const std::string& file) {
  const Image picture = ReadPicture({0, 0}, Picture().Size());
  const std::vector<std::byte> bytes = file.ends_with(".jpg") ? EncodeJpeg(picture) : EncodePng(picture);
  // Written beside the target and renamed at the end, so a failure halfway leaves an older picture
  // of that name as it was.
  std::string unfinished = file + ".part";
  FILE* out = std::fopen(unfinished.c_str(), "wb");
  bool written = out && std::fwrite(bytes.data(), 1, bytes.size(), out) == bytes.size();
  // Closing writes out what is still buffered and may fail as well. It stands before `written` so
  // that the file is closed even after a failed write.
  written = out && std::fclose(out) == 0 && written;
  if (written && std::rename(unfinished.c_str(), file.c_str()) == 0) return true;
  std::remove(unfinished.c_str());
  LogError("can't write the picture " + file);
  return false;
}

}  // namespace Window
}  // namespace Engine
