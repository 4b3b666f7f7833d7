/*
 * Draws a scene offscreen and keeps the picture in the media folder, taking it anew only when it
 * is missing or a pack entry named in the notes has changed. Renew asks IsStillSo, then has Take
 * run the app and NoteWhatWasRead list sums and paths for the next run. The notes refer to the
 * pack that Pack::Game() returns.
 */
#include "tools/content/photo.h"

#include <filesystem>
#include <fstream>

#include "engine/app/app.h"
#include "engine/assets/pack.h"
#include "engine/files/files.h"
#include "engine/graphics/window.h"

namespace Content {

using Engine::Pack;

constexpr Engine::Int2 viewfinder{90, 160};  // pixels: what is drawn until everybody has taken up a pose
constexpr int framesUntilPosed = 60;

// Reads lines of a sum, one space and a path, which may hold spaces itself. Missing or empty notes
// count as changed; entries that the notes don't name are not looked at.
static bool IsStillSo(const std::string& notes) {
  std::ifstream stream(notes);
  uint64_t sum = 0;
  std::string path;
  bool knowsAny = false;
  while (stream >> sum && std::getline(stream.ignore(), path)) {
    const Pack::Entry* entry = Pack::Game().Find(path);
    if (!entry || entry->sum != sum) return false;
    knowsAny = true;
  }
  return knowsAny;
}

static void NoteWhatWasRead(const std::string& notes) {
  std::ofstream stream(notes);
  Pack& pack = Pack::Game();
  for (const Pack::Entry& entry : pack.Entries())
    if (pack.WasRead(entry)) stream << entry.sum << " " << pack.PathOf(entry) << "\n";
}

static void Take(const Photo& photo, const std::string& file) {
  const std::string data = file + ".data";
  {
    Engine::App app(
        {.scene = photo.scene, .size = viewfinder, .offscreen = true, .quality = "high", .fast = true, .data = data});
    app.Begin();
    for (int frame = 0; frame < framesUntilPosed; ++frame) app.RunOneFrame();
    // The poses were reached at the small size; one more frame is drawn at the full one before it
    // is saved.
    Engine::Window::Resize(photo.size);
    app.RunOneFrame();
    if (!Engine::Window::SavePicture(file)) throw std::runtime_error("can't write " + file);
  }
  // Comes after the block, so that the app is gone before its data is.
  Engine::Files::Delete(data);
}

static std::string ContentsOf(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  return std::string(std::istreambuf_iterator<char>(stream), {});
}

bool Renew(const Photo& photo, const std::string& media, const std::string& notes) {
  const std::filesystem::path file = std::filesystem::path(media) / photo.file;
  if (!std::filesystem::exists(file) || !IsStillSo(notes)) {
    const std::string beside = notes + ".jpg";
    Take(photo, beside);
    NoteWhatWasRead(notes);
    std::filesystem::create_directories(file.parent_path());
    std::filesystem::rename(beside, file);
  }
  const std::string now = ContentsOf(file);
  // A picture that the pack lacks is compared as empty bytes.
  return !std::ranges::equal(Engine::PackedFile(photo.file).value_or(Engine::Bytes()), std::as_bytes(std::span(now)));
}

}  // namespace Content
