#include "server/store/copies.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/log.h"
#include "engine/files/files.h"
#include "server/store/database.h"

namespace Server {

using namespace Engine;

constexpr int mostSetAside = 9;  // of one name: a disk that damages every store must not be filled with them

FolderInUse::FolderInUse(const std::string& path, How how) : folder(::open(path.c_str(), O_RDONLY | O_CLOEXEC)) {
  const bool isFree = ::flock(folder, (how == Alone ? LOCK_EX : LOCK_SH) | LOCK_NB) == 0 || errno != EWOULDBLOCK;
  if (isFree) return;
  ::close(folder);
  throw std::runtime_error(how == Alone ? "a backend works on " + path + ": end it first"
                                        : "somebody puts an earlier store back there");
}
FolderInUse::~FolderInUse() { ::close(folder); }

std::string StoreIn(const std::string& folder) { return folder + "/backend.db"; }
std::string LastCopyOf(const std::string& store) { return store + ".copy"; }
std::string CopyBefore(const std::string& store) { return store + ".copy.before"; }

std::optional<std::chrono::minutes> AgeOf(const std::string& path) {
  std::error_code error;
  const auto written = std::filesystem::last_write_time(path, error);
  if (error) return std::nullopt;
  return std::chrono::duration_cast<std::chrono::minutes>(std::filesystem::file_time_type::clock::now() - written);
}

void FlushFile(const std::string& path) {
  const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  const bool isFlushed = ::fsync(file) == 0;
  ::close(file);
  if (!isFlushed) throw std::runtime_error("the disk doesn't take it");
}

std::string SetAside(const std::string& path, const std::string& end) {
  if (!Files::Exists(path)) return "";
  std::string aside = path + end;
  for (int number = 2; Files::Exists(aside) && number <= mostSetAside; ++number)
    aside = path + end + "-" + std::to_string(number);
  std::filesystem::rename(path, aside);
  return aside;
}

std::string SetStoreAside(const std::string& store) {
  const std::string aside = SetAside(store, ".damaged");
  std::error_code isMissing;
  if (!aside.empty()) std::filesystem::rename(store + "-wal", aside + "-wal", isMissing);
  for (const char* end : {"-wal", "-shm"}) Files::Delete(store + end);
  return aside;
}

static std::string HoursAgo(const std::string& file) {
  return std::to_string(AgeOf(file).value_or(std::chrono::minutes(0)) / std::chrono::hours(1)) + " hours ago";
}

std::string PutCopyBack(const std::string& store) {
  const std::string fresh = store + ".new";
  for (const std::string& copy : {LastCopyOf(store), CopyBefore(store)}) try {
      if (!Files::Exists(copy)) continue;
      std::filesystem::copy_file(copy, fresh, std::filesystem::copy_options::overwrite_existing);
      {
        Database data(fresh);
        data.Examine();
        data.Do("INSERT OR IGNORE INTO facts(name, value) VALUES(?, 1)", isCopy);  // earlier ones don't know
      }
      FlushFile(fresh);
      const std::string aside = SetStoreAside(store);
      std::filesystem::rename(fresh, store);
      return store + " is as it was " + HoursAgo(copy) + (aside.empty() ? "" : "; the one from before is " + aside);
    } catch (const DamagedDatabase&) {
      LogWarning(copy + " is damaged, too");
      Files::Delete(fresh);
    }
  return "";
}

std::string Restore(const std::string& folder) {
  const std::string store = StoreIn(folder);
  const FolderInUse alone(folder, FolderInUse::Alone);
  std::string done = PutCopyBack(store);
  if (done.empty()) throw std::runtime_error("there is no copy of " + store);
  return done;
}

std::string WayBack(const std::string& store) {
  for (const std::string& copy : {LastCopyOf(store), CopyBefore(store)})
    if (Files::Exists(copy))
      return "once no backend works on it, go back to the copy from " + HoursAgo(copy) +
             " with: ./serve --restore --data '" + std::filesystem::path(store).parent_path().string() + "'";
  return "";
}

}  // namespace Server
