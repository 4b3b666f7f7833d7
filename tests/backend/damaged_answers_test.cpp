/// Whatever a bad network or a broken server makes of an answer, it is read as a whole, or not at all.
#include "engine/files/files.h"
#include "engine/random/random.h"
#include "game/backend/services/auth_service.h"
#include "game/data/profile/battle_records.h"
#include "game/data/profile/league_records.h"
#include "game/data/profile/shop_records.h"
#include "tests/data/filled.h"
#include "tests/drivers/damager.h"
#include "tests/drivers/few_or_many.h"
#include "tests/engine/test_loop.h"

using namespace Qov;

namespace {

/// How many of them could be read all the same.
template <class T>
int ReadDamaged(int count) {
  const std::string whole = "{\"Data\":" + ToJson(Filled<T>()) + ",\"Error\":null}";
  Damager damager(count);
  int readable = 0;
  for (int i = 0; i < count; ++i) try {
      std::optional<T> data;
      ReadAnswer(damager.To(whole), TypeOf<std::optional<T>>(), &data);
      if (data) readable += !ToJson(*data).empty();
    } catch (const DataError&) {
    }
  return readable;
}

}  // namespace

TEST_CASE("thousands of damaged answers do no harm") {
  TestLoop loop;
  SeedRandom(3);
  const int scale = FewOrMany(2, 10);
  int readable = 0;
  readable += ReadDamaged<UserRegisterResponse>(300 * scale);
  readable += ReadDamaged<GetShopDataResponse>(10 * scale);
  readable += ReadDamaged<PlayerLeagueResponse>(340 * scale);
  readable += ReadDamaged<MatchMakingResponse>(300 * scale);
  readable += ReadDamaged<VnUserProfile>(50 * scale);
  CHECK(readable > 100 * scale);  // so the others were really damaged, and these not
  CHECK(readable < 900 * scale);
}
