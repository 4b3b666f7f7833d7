/*
 * Keeps calls and destructions until their game time has come and carries them out in Run. Run
 * moves the calls that are due into a second list, sorts them by time and makes them, then turns
 * to the destructions. Methods called from there may add or cancel calls, since both lists are
 * shared state that Add, Cancel and IsPending work on.
 */
#include "engine/scenes/calls.h"

#include "engine/base/log.h"
#include "engine/base/sort.h"
#include "engine/reflection/static.h"
#include "engine/time/clock.h"

namespace Engine {

struct DelayedCall {
  double due;
  int addedIn;  // not before the next frame
  // A plain pointer, so CancelAll has to come before the component goes away.
  Component* target;
  const Method* method;
};
struct DelayedEnd {
  double due;
  Ref<Node> node;
  Ref<Component> component;
};
struct Later {
  std::vector<DelayedCall> calls, due;
  std::vector<DelayedEnd> ends;
};
static Static<Later> later;

void DelayedCalls::Add(Component& target, const Method& method, float seconds) {
  later->calls.push_back({Time::Game() + seconds, Time::FrameCount(), &target, &method});
}

static void Drop(auto&& matches) {
  std::erase_if(later->calls, matches);
  // Blanked, not erased, because Run walks this list by index.
  for (DelayedCall& call : later->due)  // being run right now
    if (call.target && matches(call)) call.target = nullptr;
}

void DelayedCalls::Cancel(Component& target, std::string_view method) {
  Drop([&](const DelayedCall& call) { return call.target == &target && call.method->name == method; });
}
void DelayedCalls::CancelAll(Component& target) {
  Drop([&](const DelayedCall& call) { return call.target == &target; });
}
bool DelayedCalls::IsPending(const Component& target, std::string_view method) {
  auto matches = [&](const DelayedCall& call) {
    return call.target == &target && (method.empty() || call.method->name == method);
  };
  return std::any_of(later->calls.begin(), later->calls.end(), matches) ||
         std::any_of(later->due.begin(), later->due.end(), matches);
}

void DelayedCalls::DestroyLater(Ref<Node> node, Ref<Component> component, float seconds) {
  later->ends.push_back({Time::Game() + seconds, std::move(node), std::move(component)});
}

void DelayedCalls::Run() {
  double now = Time::Game();
  std::vector<DelayedCall>& due = later->due;
  std::erase_if(later->calls, [&](const DelayedCall& call) {
    // Added in frame 10 with 0 seconds, a call is due at once, but 10 < 10 fails, so it goes from
    // frame 11 on.
    bool isDue = call.due <= now && call.addedIn < Time::FrameCount();
    if (isDue) due.push_back(call);
    return isDue;
  });
  SortShort(due, [](const DelayedCall& a, const DelayedCall& b) { return a.due < b.due; });
  for (size_t i = 0; i < due.size(); ++i) {
    // Copied and blanked before the call, so that IsPending no longer counts it while its method
    // runs.
    DelayedCall call = due[i];
    due[i].target = nullptr;
    if (!call.target) continue;
    try {
      call.method->call(call.target, nullptr);
    } catch (...) {
      LogError("in the delayed call " + call.method->name, std::current_exception());
    }
  }
  due.clear();

  // The size is read anew each time, so entries added while destroying are looked at too.
  for (size_t i = 0; i < later->ends.size(); ++i)
    if (later->ends[i].due <= now) {
      Destroy(later->ends[i].node);
      Destroy(later->ends[i].component);
    }
  std::erase_if(later->ends, [&](const DelayedEnd& end) { return end.due <= now; });
}

}  // namespace Engine
