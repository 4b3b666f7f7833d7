/// Files on the device. Writing never leaves half a file: the new one is written beside the old one, flushed, then
/// takes its name.
#pragma once
#include "engine/precompiled.h"

namespace Engine::Files {

// Folders, without a slash at the end.
const std::string& Persistent();  // what must not be lost
const std::string& Temporary();   // what the device may clear at any time
const std::string& Package();     // what came with the game
/// Another folder for everything that is kept: another player on the same machine.
void SetPersistent(std::string folder);

std::optional<std::string> Read(const std::string& path);  // none when it is missing or unreadable
/// Makes missing folders. False, and the old file is still there, when it could not be written.
bool Write(const std::string& path, std::string_view bytes);
bool WritePrivate(const std::string& path, std::string_view bytes);  // nobody else on this device may read it
bool Exists(const std::string& path);                                // a file or a folder
bool IsFolder(const std::string& path);
bool MakeFolder(const std::string& path);
/// A file, or a folder with everything in it. Links are removed, never followed.
bool Delete(const std::string& path);

/// For work that would hold up the game: a phone may take a tenth of a second to flush a file. Runs beside the game,
/// one after the other, and touches nothing but files and what it owns.
void InBackground(std::function<void()> work);
/// Waits until all of it is done.
void FinishBackground();

/// For tests: hears of each write, on the thread that writes, just before the new file takes its name and just after.
void WatchWrites(void (*watcher)(const std::string& path, bool isDone));

struct Entry {
  std::string name;
  bool isFolder;
  uint64_t size;
  double changed;  // seconds since 1970
};
std::vector<Entry> List(const std::string& folder);  // by name

}  // namespace Engine::Files
