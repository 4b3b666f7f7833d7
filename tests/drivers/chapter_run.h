#pragma once
#include <string>

class Testbed;

namespace Varnholt {

/// How the scripted player fared in a whole chapter, from the home screen to its result.
struct ChapterRun {
  bool isWon = false;
  std::string diary;  // a line for each stage

  /// Throws when it comes to no result.
  static ChapterRun Play(Testbed& game);
};

/// Who keeps a stage from ending.
std::string WhoIsLeft();

}  // namespace Varnholt
