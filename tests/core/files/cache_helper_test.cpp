#include "game/core/files/cache_helper.h"

#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("an answer is fetched again only when it is too old") {
  TestLoop loop;
  int fetched = 0;
  auto get = [&](TimeSpan sliding) { return CacheHelper::TryToGet("season", [&] { return ++fetched; }, sliding); };
  CHECK(get(TimeSpan::FromMinutes(1)) == 1);
  CHECK(get(TimeSpan::FromMinutes(1)) == 1);
  CacheHelper::SetDataAsync("season", 7, DateTime::UtcNow() - TimeSpan{1});
  CHECK(get(TimeSpan::FromMinutes(1)) == 2);
  CacheHelper::SetDataAsync("season", 7, TimeSpan::FromMinutes(1));
  CHECK(get(TimeSpan::FromMinutes(1)) == 7);
  CacheHelper::RemoveDataAsync("season");
  CHECK(get(TimeSpan::FromMinutes(1)) == 3);
  CacheHelper::Clear();
  CHECK(get(TimeSpan::FromMinutes(1)) == 4);
  CHECK_THROWS(CacheHelper::TryToGet("season", [] { return std::string(); }, {}));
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
    auto task = CacheHelper::TryToGetAsync(CacheHelper::CacheLeagueSeason, fetch, TimeSpan::FromMinutes(1));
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
  CHECK(fetched == 3);
}
