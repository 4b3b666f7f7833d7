/*
 * Checks two ways in which components find each other: single instances and posted events. The
 * first case adds rivals to an instance that already stands and then destroys the holder. The
 * second has three witnesses record the amounts posted to them, so that order, repeats and dropped
 * listeners show in their lists.
 */
#include "tests/core/events/singletons_and_events_test.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("of two single instances the first stays") {
  TestLoop loop;
  Node* first = NewNode("first");
  first->Add<Treasury>();
  first->Add<Watchtower>();
  loop.Frame();
  Node* second = NewNode("second");
  // Held by a Ref, which turns empty when the component is destroyed, so it can be asked about
  // afterwards.
  Ref<Watchtower> secondTower = second->Add<Watchtower>();
  second->Add<Witness>();
  loop.Frame();
  CHECK(Watchtower::instance->node == first);
  CHECK(!secondTower);
  CHECK(second->Get<Witness>());  // only the component went

  Ref<Node> third = NewNode("third");
  third->Add<Treasury>();
  loop.Frame();
  CHECK(!third);  // the whole object went
  CHECK(Treasury::Instance()->node == first);

  DestroyNow(first);
  CHECK(!Watchtower::Instantiated());
  CHECK(!Treasury::Instance());
  CHECK(!Treasury::EditorInstance());
  // Has to come last: it creates a new tower on a node named after the type, and the checks above
  // need none to exist.
  CHECK(Watchtower::InstanceSafe()->node->name == "Varnholt::Watchtower");
}

TEST_CASE("a post reaches every listener once, and drops the one that throws") {
  ExpectError("SpendGold, message : refused");
  ExpectError("SpendGold, message : bad any_cast");
  TestLoop loop;
  Node* node = NewNode("witnesses");
  auto *a = node->Add<Witness>(), *b = node->Add<Witness>(), *c = node->Add<Witness>();
  for (Witness* witness : {a, b, c}) EventDispatcher::RegisterListener(EventID::SpendGold, witness, &Witness::See);
  // b notes 30 and then throws. It is dropped and misses 12, while c, registered after it, gets
  // both.
  b->refuses = true;
  EventDispatcher::PostEvent(EventID::SpendGold, a, 30);
  EventDispatcher::PostEvent(EventID::SpendGold, a, 12);
  CHECK(a->seen == std::vector{30, 12});
  CHECK(b->seen == std::vector{30});
  CHECK(c->seen == std::vector{30, 12});

  // a is now registered twice and one removal takes away a single registration, so it hears the
  // next post exactly once.
  EventDispatcher::RegisterListener(EventID::SpendGold, a, &Witness::See);
  EventDispatcher::RemoveListener(EventID::SpendGold, a, &Witness::See);
  a->also = c;  // registered during a post: called from the next one on
  EventDispatcher::PostEvent(EventID::SpendGold, nullptr, 1);
  CHECK(a->seen == std::vector{30, 12, 1});
  CHECK(c->seen == std::vector{30, 12, 1});
  EventDispatcher::PostEvent(EventID::SpendGold, nullptr, std::string("not a number"));  // drops them all
  EventDispatcher::PostEvent(EventID::SpendGold, nullptr, 2);
  CHECK(c->seen.size() == 3);
}
