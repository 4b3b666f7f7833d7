/*
 * Puts a store's copies back in its place, or begins a new store where nothing whole is left. The
 * replacement is prepared under a name of its own, flushed and then renamed, while the old store
 * is set aside. Restore does this for an operator, and holds the folder alone meanwhile;
 * PutCopyBack and BeginAnew leave that to their caller. DamagedDatabase steers the way: it leads
 * on to the next copy, while other errors end the attempt.
 */
#include "server/store/copies.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/log.h"
#include "engine/base/strings.h"
#include "engine/files/files.h"
#include "server/store/database.h"
#include "server/store/steps.h"

namespace Server {

using namespace Engine;

constexpr int mostSetAside = 9;  // of one name: a disk that damages every store must not be filled with them

// The lock belongs to the open descriptor, so the system lets go of it when the program ends in
// whatever way.
FolderInUse::FolderInUse(const std::string& path, How how) : folder(::open(path.c_str(), O_RDONLY | O_CLOEXEC)) {
  // LOCK_NB answers at once instead of waiting. EWOULDBLOCK alone means that somebody else holds
  // the folder; after other failures, such as a file system without locks, work goes on.
  const bool isFree = ::flock(folder, (how == Alone ? LOCK_EX : LOCK_SH) | LOCK_NB) == 0 || errno != EWOULDBLOCK;
  // No destructor runs for an object whose constructor throws, so the folder is closed by hand
  // below.
  if (isFree) return;
  ::close(folder);
  throw std::runtime_error(how == Alone ? "a backend works on " + path + ": end it first"
                                        : "somebody puts an earlier store back there");
}
FolderInUse::~FolderInUse() { ::close(folder); }

std::string StoreIn(const std::string& folder) { return folder + "/backend.db"; }
std::string LastCopyOf(const std::string& store) { return store + ".copy"; }
std::string CopyBefore(const std::string& store) { return store + ".copy.before"; }
// A copy has this name until it is complete, so that the last copy isn't replaced by half of one.
std::string BegunCopyOf(const std::string& store) { return store + ".copy.new"; }

std::optional<std::chrono::minutes> AgeOf(const std::string& path) {
  std::error_code error;
  const auto written = std::filesystem::last_write_time(path, error);
  if (error) return std::nullopt;
  // Below zero when the file's date lies ahead of the clock; callers have to reckon with that.
  return std::chrono::duration_cast<std::chrono::minutes>(std::filesystem::file_time_type::clock::now() - written);
}

void FlushFile(const std::string& path) {
  const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  // A file that couldn't be opened fails here as well, and throws the same.
  const bool isFlushed = ::fsync(file) == 0;
  ::close(file);
  if (!isFlushed) throw std::runtime_error("the disk doesn't take it");
}

std::string SetAside(const std::string& path, const std::string& end) {
  if (!Files::Exists(path)) return "";
  std::string aside = path + end;
  // For ".damaged" the names go from "x.damaged" through "x.damaged-2" to "x.damaged-9". When all
  // nine are taken the last one stays chosen, and the rename replaces that file.
  for (int number = 2; Files::Exists(aside) && number <= mostSetAside; ++number)
    aside = path + end + "-" + std::to_string(number);
  std::filesystem::rename(path, aside);
  return aside;
}

/// With what belongs to it: that would go into the next one of this name.
static void DeleteDatabase(const std::string& path) {
  for (const char* end : {"", "-wal", "-shm", "-journal"}) Files::Delete(path + end);
}

/// A damaged store, with what belongs to it.
static std::string SetStoreAside(const std::string& store) {
  const std::string aside = SetAside(store, ".damaged");
  std::error_code isMissing;
  // The log may hold changes that aren't in the main file yet, so it goes along under the matching
  // name. Often there is none, which is no error.
  if (!aside.empty()) std::filesystem::rename(store + "-wal", aside + "-wal", isMissing);
  // Clears what is left under the old name, above all a log that SQLite would otherwise take for
  // the next store's.
  DeleteDatabase(store);
  return aside;
}

static std::string HoursAgo(const std::string& file) {
  // Whole hours, rounded down: 119 minutes are 1.
  return std::to_string(AgeOf(file).value_or(std::chrono::minutes(0)) / std::chrono::hours(1)) + " hours ago";
}

/// Copying that was broken off leaves a file which reads as a whole database without anything in it.
static void ExpectStore(Database& data) {
  data.Examine();
  // Thrown as damage, so that PutCopyBack turns to the other copy and IsWhole says no.
  if (!data.Number("SELECT 1 FROM sqlite_master WHERE name = 'players'")) throw DamagedDatabase("nothing is in it");
}

/// An administrator may do this for the user as whom the backend runs.
static void GiveToOwnerOf(const std::string& folder, const std::string& file) {
  struct stat info{};
  // Without the rights for it the owner stays as it is, and that is no reason to stop.
  if (::stat(folder.c_str(), &info) == 0) (void)!::chown(file.c_str(), info.st_uid, info.st_gid);
}

/// In place of the store, which stays under another name: tells of that.
static std::string TakePlace(const std::string& fresh, const std::string& store) {
  // Before the old store is moved: the new one has to be on the disk by the time it takes the
  // name.
  FlushFile(fresh);
  GiveToOwnerOf(std::filesystem::path(store).parent_path(), fresh);
  const std::string aside = SetStoreAside(store);
  std::filesystem::rename(fresh, store);
  return aside.empty() ? "" : "; the one from before is " + aside;
}

/// As far as it can still be read.
static void TakeOverBrought(Database& data, const std::string& before) try {
  if (!Files::Exists(before)) return;
  TakeSteps(data);
  const Database::Attached other(data, before);
  // SELECT * goes by position, so both tables need the same columns in the same order. Rows that
  // the copy has win, and players whom it doesn't know are left out.
  data.Do(
      "INSERT OR IGNORE INTO profiles_brought SELECT * FROM other.profiles_brought "
      "WHERE player IN (SELECT id FROM players)");
} catch (const DatabaseError& error) {
  // The store is being replaced because something is wrong with it, so failing to read it must not
  // stop that.
  Log("What phones had brought to " + before + " stays there: " + error.what());
}

std::string PutCopyBack(const std::string& store) {
  const std::string fresh = store + ".new";
  // The newer copy comes first. The try is inside the loop, so a damaged one leads to the next.
  for (const std::string& copy : {LastCopyOf(store), CopyBefore(store)}) try {
      if (!Files::Exists(copy)) continue;
      DeleteDatabase(fresh);  // an attempt that was broken off may have left some of it
      // Works on a duplicate: the copy itself stays unchanged and can be used again.
      std::filesystem::copy_file(copy, fresh);
      {
        // The block closes the database before its file is renamed.
        Database data(fresh);
        ExpectStore(data);
        data.Do("INSERT OR IGNORE INTO facts(name, value) VALUES(?, 1)", isCopy);  // earlier ones don't know
        TakeOverBrought(data, store);
      }
      return store + " is as it was " + HoursAgo(copy) + TakePlace(fresh, store);
    } catch (const std::exception& error) {
      DeleteDatabase(fresh);
      // Only damage is a reason to try the other copy. Anything else, such as a full disk, goes to
      // the caller.
      if (!dynamic_cast<const DamagedDatabase*>(&error)) throw;
      LogWarning(copy + " is damaged, too");
    }
  return "";
}

// Errors other than damage pass through, so a store that merely can't be opened isn't taken for a
// broken one.
static bool IsWhole(const std::string& store) try {
  if (!Files::Exists(store)) return false;
  Database data(store);
  ExpectStore(data);
  return true;
} catch (const DamagedDatabase&) {
  return false;
}

std::string BeginAnew(const std::string& store) {
  const std::string fresh = store + ".new";
  DeleteDatabase(fresh);
  // The temporary is gone at the end of this statement, so the database is closed before TakePlace
  // renames it.
  TakeSteps(*std::make_unique<Database>(fresh));
  return "no copy of " + store + " is whole: a new one begins, and phones bring what they have" +
         TakePlace(fresh, store);
}

std::string Restore(const std::string& folder) {
  const std::string store = StoreIn(folder);
  Files::MakeFolder(folder);
  const FolderInUse alone(folder, FolderInUse::Alone);
  if (std::string done = PutCopyBack(store); !done.empty()) return done;
  // A whole store is never exchanged for an empty one.
  if (IsWhole(store)) throw std::runtime_error("there is no copy of " + store);
  return BeginAnew(store);
}

// Names the newest copy that exists, without examining it. The folder is quoted for the shell:
// it's becomes 'it'\''s', which closes the quotes, adds one and opens them again.
std::string WayBack(const std::string& store) {
  for (const std::string& copy : {LastCopyOf(store), CopyBefore(store)})
    if (Files::Exists(copy))
      return "once no backend works on it, go back to the copy from " + HoursAgo(copy) +
             " with: ./serve --restore --data '" +
             ReplaceAll(std::filesystem::path(store).parent_path().string(), "'", "'\\''") + "'";
  return "";
}

std::string AdviceFor(const std::exception& error, const std::string& store) {
  // Going back costs whatever came after the copy, so it is suggested for damage alone.
  const std::string wayBack = dynamic_cast<const DamagedDatabase*>(&error) ? WayBack(store) : "";
  return wayBack.empty() ? "" : "; " + wayBack;
}

void LogTrouble(const std::string& doing, const std::exception& error, const std::string& store) {
  const std::string line = doing + ": " + error.what() + AdviceFor(error, store);
  dynamic_cast<const FullDisk*>(&error) ? LogWarning(line) : LogError(line);
}

}  // namespace Server
