/*
 * Loads a scene on request, and keeps a visit count outside the component, so that the next
 * guestbook continues it; waking throws while another is still registered.
 */
#include "tests/trials/doors.h"

#include "engine/reflection/static.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/label.h"

namespace Engine {

void SceneDoor::Open(const std::string& scene) { LoadScene(scene); }

struct Guests {
  Ref<Guestbook> book;
  int visits = 0;
};
static Static<Guests> guests;

void Guestbook::OnWake() {
  if (guests->book) throw std::logic_error("a second guestbook woke before the first was gone");
  guests->book = this;
  text->SetText("Visit " + std::to_string(++guests->visits));
}

void Guestbook::OnDestroy() { guests->book = nullptr; }

}  // namespace Engine
