// The steps that tell what a start costs, without a stopwatch: by what the program has read of its content so far.
#include "engine/assets/pack.h"
#include "engine/base/map.h"
#include "tests/drivers/testbed.h"

using namespace Engine;

// Points into the pack's own entries, so the result is of use only as long as those stay where
// they are.
static std::vector<const Pack::Entry*> EntriesRead() {
  std::vector<const Pack::Entry*> read;
  for (const Pack::Entry& entry : Pack::Game().Entries())
    if (Pack::Game().WasRead(entry)) read.push_back(&entry);
  return read;
}

// Compares beginnings letter by letter, not folder by folder: "ui/shop" also finds "ui/shop_old".
// A path that fits two of the words is named twice.
static void CheckUnread(Testbed&, const Step& step) {
  std::string read;
  for (const std::string& beginning : WordsOf(step.texts[0]))
    for (const Pack::Entry* entry : EntriesRead())
      if (std::string_view path = Pack::Game().PathOf(*entry); path.starts_with(beginning)) (read += " ") += path;
  if (!read.empty()) throw Problem("it has read" + read + "; name by AssetId, not by Ref, what is needed later");
}
static const StepForm unreadStep("unread PATHS", "no content that begins like one of them has been read", CheckUnread);

static void CheckAmountRead(Testbed&, const Step& step) {
  Map<std::string, std::pair<int, uint64_t>> folders;
  uint64_t bytes = 0;
  const std::vector<const Pack::Entry*> read = EntriesRead();
  for (const Pack::Entry* entry : read) {
    const std::string_view path = Pack::Game().PathOf(*entry);
    // Grouped by the topmost folder; a path without a slash is a group of its own, because substr
    // then takes all of it.
    auto& [count, size] = folders[std::string(path.substr(0, path.find('/')))];
    ++count, size += entry->size, bytes += entry->size;
  }
  // Both limits may be reached but not passed. Kilobytes are rounded down, so 2047 bytes still
  // pass a limit of 1. Folders are rounded one by one, so their sum in the message can be below
  // the total.
  if (double(read.size()) <= step.numbers[0] && double(bytes / 1024) <= step.numbers[1]) return;
  auto amount = [](size_t count, uint64_t size) {
    return std::to_string(count) + " files " + std::to_string(size / 1024) + " KB";
  };
  std::string problem = "it has read " + amount(read.size(), bytes);
  for (const auto& [folder, its] : folders) problem += "\n  " + folder + ": " + amount(its.first, its.second);
  throw Problem(problem);
}
static const StepForm readStep("read N files N KB", "at most so much of the content has been read", CheckAmountRead);
