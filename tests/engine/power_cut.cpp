#include "tests/engine/power_cut.h"

#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "engine/files/files.h"

namespace {

bool hasDisk = false;  // only in the process that loses power
int callsLeft = 0;
std::vector<int> unflushed;  // copies of handles, as the file may be closed and renamed meanwhile

constexpr int wasCut = 10, wasDone = 11;

uint64_t FileNumber(int file) {
  struct stat info{};
  fstat(file, &info);
  return info.st_ino;
}

[[noreturn]] void LosePower(int result) {
  for (int file : unflushed) {
    struct stat info{};
    fstat(file, &info);
    if (ftruncate(file, info.st_size / 2) != 0) _exit(1);
  }
  _exit(result);
}

void CountCall() {
  if (hasDisk && callsLeft-- == 0) LosePower(wasCut);
}

}  // namespace

// These stand in for the system's own, for everything in this program.
extern "C" ssize_t write(int file, const void* bytes, size_t size) {
  if (hasDisk && file > 2) {
    CountCall();
    unflushed.push_back(dup(file));
  }
  return syscall(SYS_write, file, bytes, size);
}

extern "C" int fsync(int file) {
  CountCall();
  if (hasDisk) std::erase_if(unflushed, [&](int other) { return FileNumber(other) == FileNumber(file); });
  return int(syscall(SYS_fsync, file));
}

extern "C" int rename(const char* from, const char* to) noexcept {
  CountCall();
  return int(syscall(SYS_rename, from, to));
}

namespace Engine {

static bool SaveUntil(int calls, const std::function<void()>& save) {
  pid_t child = fork();
  if (child == 0) {
    alarm(20);
    hasDisk = true;
    callsLeft = calls;
    save();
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
