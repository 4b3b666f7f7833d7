#include "server/store/daily_copy.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/log.h"
#include "engine/files/files.h"

namespace Server {

constexpr std::chrono::minutes betweenCopies = std::chrono::hours(24), betweenLooks(1);

static std::string CopyOf(const std::string& store) { return store + ".copy"; }

/// How old a file is; none when it isn't there.
static std::optional<std::filesystem::file_time_type::duration> AgeOf(const std::string& path) {
  std::error_code error;
  const auto written = std::filesystem::last_write_time(path, error);
  return error ? std::nullopt : std::optional(std::filesystem::file_time_type::clock::now() - written);
}

/// The database leaves that to the system.
static void Flush(const std::string& path) {
  const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  const bool isFlushed = ::fsync(file) == 0;
  ::close(file);
  if (!isFlushed) throw std::runtime_error("the disk doesn't take it");
}

DailyCopy::DailyCopy(std::string path) : store(std::move(path)), database(store) {
  thread = std::thread([this] { Run(); });
}

DailyCopy::~DailyCopy() {
  {
    std::scoped_lock hold(lock);
    isOver = true;
  }
  news.notify_all();
  for (; !hasEnded; std::this_thread::sleep_for(std::chrono::milliseconds(1))) database.Interrupt();
  thread.join();
}

void DailyCopy::Run() {
  std::unique_lock hold(lock);
  while (!isOver) {
    hold.unlock();
    Make();
    hold.lock();
    news.wait_for(hold, betweenLooks, [this] { return isOver; });
  }
  hasEnded = true;
}

/// One without players isn't worth it. A clock that ran ahead may have dated the last one.
bool DailyCopy::IsDue() {
  const auto age = AgeOf(CopyOf(store));
  return (!age || std::chrono::abs(*age) > betweenCopies) &&
         database.Number("SELECT 1 FROM players WHERE is_islander = 0 LIMIT 1");
}

void DailyCopy::Make() try {
  if (!IsDue()) return;
  const std::string fresh = CopyOf(store) + ".new";
  Files::Delete(fresh);
  database.Do("VACUUM INTO ?", fresh);
  Flush(fresh);
  std::filesystem::rename(fresh, CopyOf(store));
} catch (const std::exception& error) {
  std::scoped_lock hold(lock);
  if (!isOver) LogWarning("no copy of " + store + ": " + error.what());
}

std::string DailyCopy::WayBack(const std::string& store) {
  const std::string copy = CopyOf(store);
  const auto age = AgeOf(copy);
  if (!age) return "";
  const auto hours = std::chrono::duration_cast<std::chrono::hours>(*age).count();
  return "go back to the copy from " + std::to_string(hours) + " hours ago with: rm -f '" + store + "'-wal '" + store +
         "'-shm; cp '" + copy + "' '" + store + "'";
}

}  // namespace Server
