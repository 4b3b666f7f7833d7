/*
 * Keeps a list of listeners for each event id and calls them in the order in which they
 * registered. Removal only marks a listener, and Tidy erases the marked ones once no post is
 * running, so a handler may remove listeners, itself included, or post again. All methods work on
 * the one shared Lists, without a lock, so calls belong on one thread.
 */
#include "game/core/events/event_dispatcher.h"

#include "engine/base/log.h"
#include "engine/reflection/static.h"

namespace Varnholt {

struct EventDispatcher::Lists {
  using List = std::vector<std::shared_ptr<Listener>>;
  std::vector<List> lists = std::vector<List>(TypeOf<EventID>().names.size());
  int posts = 0;  // running ones: lists keep their positions meanwhile

  List& operator[](EventID id) { return lists[size_t(id)]; }
  static bool IsEmpty(const List& list) {
    // Listeners whose object is gone still count here until something marks them as removed.
    return std::none_of(list.begin(), list.end(), [](const auto& listener) { return !listener->removed; });
  }
  void Tidy() {
    if (posts > 0) return;
    for (List& list : lists) std::erase_if(list, [](const auto& listener) { return listener->removed; });
  }
  static Lists& All() {
    static Static<Lists> all;
    return *all;
  }
};

namespace {

std::string NameOf(EventID id) { return EnumToText(TypeOf<EventID>(), int64_t(id)); }

}  // namespace

void EventDispatcher::Register(EventID id, Listener listener) {
  Lists::All()[id].push_back(std::make_shared<Listener>(std::move(listener)));
}

void EventDispatcher::Remove(EventID id, const Listener& like) {
  auto& list = Lists::All()[id];
  if (Lists::IsEmpty(list)) return Log("RemoveListener, event : " + NameOf(id) + ", no listener found");
  // Only the first match goes: an object that registered the same method twice still hears the
  // event once.
  for (auto& listener : list)
    if (!listener->removed && listener->receiver == like.receiver && listener->method == like.method) {
      listener->removed = true;
      break;
    }
  Lists::All().Tidy();
}

void EventDispatcher::PostEvent(EventID id, Component* sender, const std::any& payload) {
  Lists& all = Lists::All();
  if (Lists::IsEmpty(all[id])) return Log("PostEvent, event : " + NameOf(id) + ", no listener for this event");
  ++all.posts;
  // The count is fixed here, so a listener that a handler adds waits for the next post. Adding can
  // move the list's storage, hence the lookup by index and the copied pointer, which keeps the
  // listener alive during its call.
  for (size_t i = 0, count = all[id].size(); i < count; ++i) {
    std::shared_ptr<Listener> listener = all[id][i];
    if (listener->removed || !listener->receiver) continue;
    try {
      listener->call(sender, payload);
    } catch (const std::exception& error) {
      LogError("Error when PostEvent : " + NameOf(id) + ", message : " + error.what());
      // The loop goes on, so one failure doesn't keep the event from the listeners behind it.
      listener->removed = true;
    }
  }
  --all.posts;
  // After a post inside a post the count is still 1 and nothing is erased; the outer one tidies at
  // 0.
  all.Tidy();
}

void EventDispatcher::RemoveAllListener(EventID id) {
  for (auto& listener : Lists::All()[id]) listener->removed = true;
  Lists::All().Tidy();
}

void EventDispatcher::ClearAllListener() {
  for (auto& list : Lists::All().lists)
    for (auto& listener : list) listener->removed = true;
  Lists::All().Tidy();
}

void EventDispatcher::RemoveRedundancies() {
  for (auto& list : Lists::All().lists)
    for (auto& listener : list) listener->removed |= !listener->receiver;
  Lists::All().Tidy();
}

void EventDispatcher::RaiseAllEventToTest() {
  Lists& all = Lists::All();
  for (int id = int(all.lists.size()) - 1; id >= 0; --id) {
    if (Lists::IsEmpty(all.lists[id])) continue;
    Log("Post event: " + NameOf(EventID(id)));
    PostEvent(EventID(id));
  }
}

}  // namespace Varnholt
