/*
 * Tries a save with the power cut at each of its calls to the disk in turn, and collects what can
 * be loaded afterwards. The save runs in a forked child, where the replaced write, flush and
 * rename calls count down and end the process. Outside that child they only pass the call on.
 */
#include "tests/engine/power_cut.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "engine/files/files.h"

namespace {

bool hasDisk = false;  // only in the process that loses power
int callsLeft = 0;
struct Unflushed {
  int file;      // a copy of the handle, as the file may be closed and renamed meanwhile
  off_t safely;  // its size when it was last flushed
};
std::vector<Unflushed> unflushed;

constexpr int wasCut = 10, wasDone = 11;

struct stat InfoOf(int file) {
  struct stat info{};
  fstat(file, &info);
  return info;
}
auto IsFile(int file) {
  // Compares the inode, since the copied handle has another number than the one the caller uses.
  return [number = InfoOf(file).st_ino](const Unflushed& one) { return InfoOf(one.file).st_ino == number; };
}

[[noreturn]] void LosePower(int result) {
  for (auto [file, safely] : unflushed)
    if (off_t grown = InfoOf(file).st_size - safely; grown > 0 && ftruncate(file, safely + grown / 2) != 0) _exit(1);
  _exit(result);
}

void CountCall() {
  // With 0 the first call is cut, with 2 the third, and before it takes effect.
  if (hasDisk && callsLeft-- == 0) LosePower(wasCut);
}

void BeforeWrite(int file) {
  if (!hasDisk || file <= 2) return;
  CountCall();
  if (std::none_of(unflushed.begin(), unflushed.end(), IsFile(file)))
    unflushed.push_back({dup(file), InfoOf(file).st_size});
}

void AfterFlush(int file) {
  if (hasDisk) std::erase_if(unflushed, IsFile(file));
}

}  // namespace

// These stand in for the system's own, for everything in this program.
extern "C" ssize_t write(int file, const void* bytes, size_t size) {
  BeforeWrite(file);
  return syscall(SYS_write, file, bytes, size);
}
extern "C" ssize_t pwrite64(int file, const void* bytes, size_t size, off64_t place) {
  BeforeWrite(file);
  return syscall(SYS_pwrite64, file, bytes, size, place);
}

extern "C" int fsync(int file) {
  CountCall();
  // Only after CountCall: a cut at the flush itself still loses the unflushed bytes.
  AfterFlush(file);
  return int(syscall(SYS_fsync, file));
}
extern "C" int fdatasync(int file) {
  CountCall();
  AfterFlush(file);
  return int(syscall(SYS_fdatasync, file));
}

extern "C" int rename(const char* from, const char* to) {
  CountCall();
  return int(syscall(SYS_renameat, AT_FDCWD, from, AT_FDCWD, to));
}

namespace Engine {

static bool SaveUntil(int calls, const std::function<void()>& save) {
  pid_t child = fork();
  if (child == 0) {
    // Ends a save that hangs; the parent then sees no normal exit and throws.
    alarm(20);
    hasDisk = true;
    callsLeft = calls;
    save();
    // Even a finished save loses what it did not flush.
    LosePower(wasDone);
  }
  int status = 0;
  waitpid(child, &status, 0);
  if (!WIFEXITED(status) || WEXITSTATUS(status) < wasCut) throw std::runtime_error("the save itself failed");
  return WEXITSTATUS(status) == wasDone;
}

std::vector<std::string> LoadAfterPowerCuts(const std::function<void()>& save,
                                            const std::function<std::string()>& load) {
  std::vector<std::string> found;
  std::string folder = Files::Persistent();
  for (bool isDone = false; !isDone;) {
    // Every try starts from a fresh copy of the folder, and the number of results so far is the
    // number of calls let through. The last result is that of the save that finished.
    Files::SetPersistent(folder + "_" + std::to_string(found.size()));
    std::filesystem::copy(folder, Files::Persistent(), std::filesystem::copy_options::recursive);
    isDone = SaveUntil(int(found.size()), save);
    found.push_back(load());
    Files::Delete(Files::Persistent());
  }
  Files::SetPersistent(folder);
  return found;
}

}  // namespace Engine
