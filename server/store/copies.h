/// The files beside a store: its last two copies, and what was damaged.
#pragma once
#include "engine/precompiled.h"

namespace Server {

/// Keeps a folder's store where it is while somebody works on it. Others may do so too, but nobody alone. Over when the
/// program ends, however it does.
class FolderInUse {
public:
  enum How { WithOthers, Alone };
  /// Throws when it is in use already, and one of both wants to be alone there.
  FolderInUse(const std::string& folder, How how);
  ~FolderInUse();
  FolderInUse(const FolderInUse&) = delete;

private:
  int folder;
};

std::string StoreIn(const std::string& folder);
std::string LastCopyOf(const std::string& store);
std::string CopyBefore(const std::string& store);
std::string BegunCopyOf(const std::string& store);

/// How long ago a file was written; none when it isn't there.
std::optional<std::chrono::minutes> AgeOf(const std::string& path);
/// A store that finds itself to be a copy knows that it went back.
inline constexpr const char* isCopy = "is copy";
/// The database leaves that to the system.
void FlushFile(const std::string& path);
/// Gives the file another name, which ends so, and perhaps with a number: what has such a name stays. None when there
/// is no such file.
std::string SetAside(const std::string& path, const std::string& end);

/// In place of the store comes its last copy that is whole. Tells what was done; empty when there is none. For whoever
/// is alone there.
std::string PutCopyBack(const std::string& store);
/// Where there is none: in place of the store comes a new one. Tells what was done.
std::string BeginAnew(const std::string& store);
/// The same for an operator, who begins anew where neither the store nor a copy is whole. Throws when a backend works
/// on it, or a whole store has no copy.
std::string Restore(const std::string& folder);
/// Which command does that; empty without a copy.
std::string WayBack(const std::string& store);
/// What an operator can do about it, for the end of a line; often empty.
std::string AdviceFor(const std::exception& error, const std::string& store);
/// With that advice. A full disk is no fault.
void LogTrouble(const std::string& doing, const std::exception& error, const std::string& store);

}  // namespace Server
