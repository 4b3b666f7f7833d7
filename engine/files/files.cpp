/*
 * Finds the game's folders and reads, writes, lists and deletes files. `Write` and `WritePrivate`
 * share one path: `WriteAnew` makes the folder, `WriteFlushed` fills a `.new` file, `TakeName`
 * renames it and `FlushFolder` makes the rename last. Background work is a chain of futures in
 * which each piece first waits for the one before it. The chain is held without a lock, so one
 * thread must both add to it and wait for it.
 */
#include "engine/files/files.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <future>

#include "engine/base/log.h"

namespace Engine::Files {

namespace fs = std::filesystem;

/// What runs as a service has no settings, yet its user has a home; what lies in /tmp is gone after a night.
static std::string Home() {
  if (const char* home = std::getenv("HOME"); home && *home) return home;
  const passwd* user = ::getpwuid(::getuid());
  return user && user->pw_dir ? user->pw_dir : "/tmp";
}
// An empty setting counts as missing, or the folder would end up at the root of the disk.
static std::string FromSetting(const char* setting, const char* otherwise) {
  const char* folder = std::getenv(setting);
  return folder && *folder ? folder : Home() + otherwise;
}

static std::string& PersistentFolder() {
  static std::string folder = FromSetting("XDG_DATA_HOME", "/.local/share") + "/varnholt";
  return folder;
}
const std::string& Persistent() { return PersistentFolder(); }
// Brings the folder to one spelling, because the preferences notice a change by comparing text:
// "/data/x/../two/" becomes "/data/two/", which has no file name at its end, so its parent
// "/data/two" is kept. References handed out by `Persistent` show the new folder too.
void SetPersistent(std::string folder) {
  const fs::path path = fs::absolute(std::move(folder)).lexically_normal();
  PersistentFolder() = (path.has_filename() ? path : path.parent_path()).string();
}

const std::string& Temporary() {
  static std::string folder = FromSetting("XDG_CACHE_HOME", "/.cache") + "/varnholt";
  return folder;
}

const std::string& Package() {
  static std::string folder = fs::read_symlink("/proc/self/exe").parent_path().string();
  return folder;
}

std::optional<std::string> Read(const std::string& path) {
  std::error_code error;
  if (!fs::is_regular_file(path, error)) return std::nullopt;
  std::ifstream file(path, std::ios::binary);
  std::string bytes;
  // The size only saves reallocations; the loop reads to the end whatever it says.
  if (const uintmax_t size = fs::file_size(path, error); !error) bytes.reserve(size);
  // The last, short read makes `file` false, but its bytes are appended before the loop tests
  // that.
  for (char part[16384]; file; bytes.append(part, size_t(file.gcount()))) file.read(part, sizeof part);
  // A file that could not be opened never reaches its end, so it gives none as well, while an
  // empty file gives an empty string.
  if (file.bad() || !file.eof()) return std::nullopt;
  return bytes;
}

static bool WriteAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    // May take only part of the bytes, or none when a signal interrupts it; the rest goes into the
    // next round.
    ssize_t written = ::write(file, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    bytes.remove_prefix(size_t(written));
  }
  return true;
}

static std::string ParentOf(const std::string& path) {
  std::string folder = fs::path(path).parent_path().string();
  return folder.empty() ? "." : folder;
}

/// What was created, renamed or deleted in it stays so.
static void FlushFolder(const std::string& folder) {
  int handle = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY);
  if (handle < 0) return;
  ::fsync(handle);
  ::close(handle);
}

static bool WriteFlushed(const std::string& path, std::string_view bytes, mode_t mode) {
  int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, mode);
  if (file < 0) return false;
  // Flushed before the rename, or after a power cut the name could stand for a file without its
  // contents.
  bool written = WriteAll(file, bytes) && ::fsync(file) == 0;
  return ::close(file) == 0 && written;
}

static std::atomic<void (*)(const std::string&, bool)> writeWatcher = nullptr;
void WatchWrites(void (*watcher)(const std::string& path, bool isDone)) { writeWatcher = watcher; }

static bool TakeName(const std::string& fresh, const std::string& path) {
  // Loaded once, so that both calls reach the same watcher even if it is replaced in between.
  auto* watcher = writeWatcher.load();
  if (watcher) watcher(path, false);
  if (::rename(fresh.c_str(), path.c_str()) != 0) return false;
  if (watcher) watcher(path, true);
  return true;
}

static bool WriteAnew(const std::string& path, std::string_view bytes, mode_t mode) {
  // In the same folder, since a rename replaces a file in one step only within one file system.
  // Writes to the same path share this name and must not overlap.
  std::string folder = ParentOf(path), fresh = path + ".new";
  if (!MakeFolder(folder) || !WriteFlushed(fresh, bytes, mode) || !TakeName(fresh, path)) {
    LogWarning("could not write " + path + ": " + std::strerror(errno));
    ::unlink(fresh.c_str());
    return false;
  }
  FlushFolder(folder);
  return true;
}

bool Write(const std::string& path, std::string_view bytes) { return WriteAnew(path, bytes, 0644); }
bool WritePrivate(const std::string& path, std::string_view bytes) { return WriteAnew(path, bytes, 0600); }

bool Exists(const std::string& path) {
  std::error_code error;
  return fs::exists(path, error);
}
bool IsFolder(const std::string& path) {
  std::error_code error;
  return fs::is_directory(path, error);
}
bool MakeFolder(const std::string& path) {
  if (IsFolder(path)) return true;
  std::string parent = ParentOf(path);
  // The recursion ends at "/" or ".", which exist. A failed `mkdir` is fine when the folder is
  // there by now, made by someone else or, for "a/b/", by the call for its parent "a/b".
  if (!MakeFolder(parent) || (::mkdir(path.c_str(), 0755) != 0 && !IsFolder(path))) return false;
  FlushFolder(parent);
  return true;
}
bool Delete(const std::string& path) {
  std::error_code error;
  // False when nothing was there. On failure `remove_all` returns the largest number, which is
  // above zero, so the error has to be checked too.
  return fs::remove_all(path, error) > 0 && !error;
}

static std::future<void>& LastInBackground() {
  static std::future<void> last;
  return last;
}

void InBackground(std::function<void()> work) {
  // Lets go of both, or each piece of work would keep all earlier ones in memory.
  auto inTurn = [before = std::move(LastInBackground()), work = std::move(work)]() mutable {
    if (before.valid()) before.get();
    try {
      // What it throws ends here, or `before.get()` would throw it again in the next piece and
      // that work would be skipped.
      std::exchange(work, nullptr)();
    } catch (...) {
      LogError("in the background", std::current_exception());
    }
  };
  // The old future was moved into `inTurn`; overwriting it here instead would make the caller wait
  // for its work.
  LastInBackground() = std::async(std::launch::async, std::move(inTurn));
}

void FinishBackground() {
  // The last piece ends after all earlier ones. `wait` leaves the future valid for the next piece
  // to chain on. Work in the background must not call this, as it could wait for itself.
  if (LastInBackground().valid()) LastInBackground().wait();
}

std::vector<Entry> List(const std::string& folder) {
  std::vector<Entry> entries;
  std::error_code error;
  for (const fs::directory_entry& entry : fs::directory_iterator(folder, error)) {
    struct stat info{};
    // Describes a link itself, not its target, so a link to a folder is no folder here. What
    // vanished since the folder was read is left out.
    if (::lstat(entry.path().c_str(), &info) != 0) continue;
    entries.push_back({entry.path().filename().string(), S_ISDIR(info.st_mode), uint64_t(info.st_size),
                       double(info.st_mtim.tv_sec) + info.st_mtim.tv_nsec * 1e-9});
  }
  std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) { return a.name < b.name; });
  return entries;
}

}  // namespace Engine::Files
