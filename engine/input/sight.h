/// What a player sees and could put a finger on. Every concern that shows things tells them here, so that sessions of
/// play and tests find their way as a player does:
///
///   static const SightSource elements(0, [](std::vector<Sight>& sights) { ... });
#pragma once
#include "engine/objects/object.h"

namespace Engine {

class Node;

struct Sight {
  Node* node = nullptr;      // none for what lies over the game, as developers' elements do
  std::string text;          // as it reads, without markup; empty for a thing without one
  Vec2 place{0};             // middle of the part that can be seen, in pixels from the bottom left of the screen
  bool isReachable = false;  // nothing else that takes touches lies in front of it there
};

struct SightSource {
  /// Sources with a smaller number lie in front. Each adds its own, the frontmost first.
  SightSource(int order, void (*tell)(std::vector<Sight>& sights));
};

/// Whether somebody wants to know of this thing just now: who looks for a word needn't hear where all the others stand.
/// Sources ask before they take the time to find a place.
bool IsSought(const Node* node, std::string_view text);

/// All that can be seen now, the frontmost first.
std::vector<Sight> LookAtScreen();

/// The `number`th that a finger can reach and whose whole text is `name`; when no text reads so, the object of that
/// name. A name that ends or begins with "..." leaves that end open.
std::optional<Sight> FindToTouch(std::string_view name, int number = 1);
bool IsTextOnScreen(std::string_view text);

}  // namespace Engine
