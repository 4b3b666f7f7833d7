/*
 * Checks when the cache calls the fetch function and when it answers from what it holds. The fetch
 * functions count their calls, and mostly return that count, so a returned number tells which
 * fetch it came from. The last two cases use fetches that take a frame, which leaves time for a
 * failure or for a change of the entry.
 */
#include "game/core/files/cache_helper.h"

#include "tests/engine/test_loop.h"

using namespace Varnholt;

constexpr CacheHelper::Key<int> seasonNumber{"season"};

TEST_CASE("an answer is fetched again only when it is too old") {
  TestLoop loop;
  int fetched = 0;
  auto get = [&](TimeSpan sliding) { return CacheHelper::TryToGet(seasonNumber, [&] { return ++fetched; }, sliding); };
  CHECK(get(TimeSpan::FromMinutes(1)) == 1);
  CHECK(get(TimeSpan::FromMinutes(1)) == 1);
  // Stored with an end that has already passed, so 7 is not handed out and the second fetch
  // happens.
  CacheHelper::SetDataAsync(seasonNumber, 7, DateTime::UtcNow() - TimeSpan{1});
  CHECK(get(TimeSpan::FromMinutes(1)) == 2);
  CacheHelper::SetDataAsync(seasonNumber, 7, TimeSpan::FromMinutes(1));
  CHECK(get(TimeSpan::FromMinutes(1)) == 7);
  CacheHelper::RemoveDataAsync(seasonNumber);
  CHECK(get(TimeSpan::FromMinutes(1)) == 3);
  CacheHelper::Clear();
  CHECK(get(TimeSpan::FromMinutes(1)) == 4);
  // A fetch that may have no answer shares the entry with a plain one: the 4 is still there, so
  // the empty result does not show.
  CHECK(CacheHelper::TryToGet(seasonNumber, [] { return std::optional<int>(); }, {}) == 4);  // the same entry
}

TEST_CASE("no answer is not kept, nor is a failure") {
  TestLoop loop;
  std::optional<int> answer;
  bool fails = false;
  int fetched = 0;
  auto fetch = [&]() -> Task<std::optional<int>> {
    ++fetched;
    co_await NextFrame();
    if (fails) throw std::runtime_error("offline");
    co_return answer;
  };
  auto get = [&]() -> std::optional<int> {
    auto task = CacheHelper::TryToGetAsync(seasonNumber, fetch, TimeSpan::FromMinutes(1));
    // The fetch waits one frame, so two are enough to finish it. Taking the result then also
    // throws what the fetch threw.
    loop.Frame(2);
    return task.await_resume();
  };
  CHECK(!get());
  fails = true;
  CHECK_THROWS(get());
  fails = false;
  answer = 5;
  CHECK(get() == 5);
  CHECK(get() == 5);
  // Nothing, the failure and 5 cost one fetch each; the fourth call is answered from the cache.
  CHECK(fetched == 3);
}

TEST_CASE("an answer that was on its way while the entry changed is not kept") {
  const TimeSpan minute = TimeSpan::FromMinutes(1);
  struct {
    const char* meanwhile;
    std::function<void()> happen;
    // What a second request gives: 1 if the late answer was kept, 2 if it had to be fetched again,
    // 7 if the value set meanwhile won.
    int next;
  } const cases[] = {
      {"another entry goes", [] { CacheHelper::RemoveDataAsync(CacheHelper::CacheLeaguePlayer); }, 1},
      {"the player signs out", CacheHelper::Clear, 2},
      {"it is removed", [] { CacheHelper::RemoveDataAsync(seasonNumber); }, 2},
      {"it is set", [&] { CacheHelper::SetDataAsync(seasonNumber, 7, minute); }, 7},
  };
  for (const auto& one : cases) {
    INFO(std::string(one.meanwhile));
    TestLoop loop;
    int fetched = 0;
    auto fetch = [&]() -> Task<int> {
      co_await NextFrame();
      co_return ++fetched;
    };
    Task<int> late = CacheHelper::TryToGetAsync(seasonNumber, fetch, minute);
    one.happen();
    // Whoever asked first still gets the answer 1, whether it is kept or not.
    CHECK(loop.Await(std::move(late)) == 1);
    CHECK(loop.Await(CacheHelper::TryToGetAsync(seasonNumber, fetch, minute)) == one.next);
  }
}
