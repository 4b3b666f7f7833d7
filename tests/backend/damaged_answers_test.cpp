/// Whatever a bad network or a broken server makes of an answer, it is read as a whole, or not at all.
#include "engine/files/files.h"
#include "game/backend/services/auth_service.h"
#include "game/data/profile/battle_records.h"
#include "game/data/profile/league_records.h"
#include "game/data/profile/shop_records.h"
#include "tests/data/filled.h"
#include "tests/drivers/damager.h"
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

TEST_CASE("ten thousand damaged answers do no harm") {
  TestLoop loop;
  SeedRandom(3);
  int readable = 0;
  readable += ReadDamaged<UserRegisterResponse>(3000);
  readable += ReadDamaged<GetShopDataResponse>(100);
  readable += ReadDamaged<PlayerLeagueResponse>(3400);
  readable += ReadDamaged<MatchMakingResponse>(3000);
  readable += ReadDamaged<VnUserProfile>(500);
  CHECK(readable > 1000);  // so the others were really damaged, and these not
  CHECK(readable < 9000);
}
