/*
 * Checks which listeners an event calls while the list of them changes, and when a shared variable
 * raises its event. The heard text of a Listener grows by one number per call, so it shows both
 * how often and in which order calls came.
 */
#include "engine/events/event.h"

#include "engine/events/shared.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

class Listener : public Component {
public:
  void Hear(int number) { heard += std::to_string(number); }
  void RemoveOther(int) { event->Remove(other, &Listener::Hear); }
  void AddAnother(int) { event->Add(this, &Listener::Hear); }
  std::string heard;
  Listener* other = nullptr;
  Event<int>* event = nullptr;
  FIELDS(Listener)
};

TEST_CASE("listeners run in order; changes during a call count from the next one") {
  TestLoop loop;
  Event<int> event;
  Listener* a = NewNode("a")->Add<Listener>();
  Listener* b = NewNode("b")->Add<Listener>();
  a->event = b->event = &event;
  a->other = b;

  event.Add(b, &Listener::Hear);
  // Added twice, it is called twice, and Remove takes away one of the two.
  event.Add(b, &Listener::Hear);
  event(1);
  CHECK(b->heard == "11");
  event.Remove(b, &Listener::Hear);
  event(2);
  CHECK(b->heard == "112");

  event.RemoveAll();
  // While 3 is sent, a removes b's Hear before its turn, and AddAnother puts a new one at the end
  // that has to wait for the next call.
  event.Add(a, &Listener::RemoveOther);
  event.Add(b, &Listener::Hear);
  event.Add(b, &Listener::AddAnother);
  event(3);
  CHECK(b->heard == "112");
  event(4);
  CHECK(b->heard == "112");  // removed again before its turn came
  event.RemoveAll(a);
  // With a gone, the Hear that was added during the last call is finally reached.
  event(5);
  CHECK(b->heard == "1125");

  Destroy(b->node);
  // Destroying the node is enough: its listeners are gone at once, without a frame in between.
  CHECK(event.IsEmpty());
  event(6);
  CHECK(b->heard == "1125");
}

TEST_CASE("a shared variable tells of changes only") {
  TestLoop loop;
  FloatVariable zoom;
  Listener* a = NewNode("a")->Add<Listener>();
  zoom.changed.Add(a, [=](float value) { a->Hear(int(value)); });
  zoom.SetValue(2);
  zoom.SetValue(2);
  // The first has no variable and uses its own 3; the second goes through zoom, so setting it
  // raises zoom's event and its own 3 doesn't count. The sum is 3 + 4.
  FloatReference own{3, nullptr}, shared{3, &zoom};
  shared.SetValue(4);
  CHECK(a->heard == "24");
  CHECK(own.Value() + shared.Value() == 7);
}
