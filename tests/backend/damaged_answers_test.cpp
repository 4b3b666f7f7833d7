/// Whatever a bad network or a broken server makes of an answer, it is read as a whole, or not at all.
#include "engine/files/files.h"
#include "engine/random/random.h"
#include "game/backend/auth_service.h"
#include "game/data/battle_records.h"
#include "game/data/league_records.h"
#include "game/data/shop_records.h"
#include "tests/data/filled.h"
#include "tests/engine/test_loop.h"

using namespace Qov;

namespace {

class Damage {
public:
  std::string To(std::string text) {
    const size_t place = size_t(chance.Int(0, int(text.size())));
    switch (chance.Int(0, 5)) {
      case 0:
        return text.substr(0, place);
      case 1:
        text[place] = char(text[place] ^ 1 << chance.Int(0, 8));
        return text;
      case 2:
        return text.erase(place, size_t(chance.Int(1, 40)));
      case 3:
        return text.insert(place, text.substr(size_t(chance.Int(0, int(text.size()))), 40));
      default:
        return ReplaceValue(std::move(text), place);
    }
  }

private:
  /// The next one after `place`, by something of another kind.
  std::string ReplaceValue(std::string text, size_t place) {
    static const std::string values[] = {
        "null", "true",     "-1", "1e300", "99999999999999999999999",
        "0.5",  "\"text\"", "[]", "{}",    std::string(300, '[') + std::string(300, ']')};
    const size_t begin = text.find(':', place), end = text.find_first_of(",}", begin);
    if (end == text.npos) return text;
    return text.replace(begin + 1, end - begin - 1, values[chance.Int(0, int(std::size(values)))]);
  }

  RandomSource chance;
};

/// How many of them could be read all the same.
template <class T>
int ReadDamaged(int count) {
  const std::string whole = "{\"Data\":" + ToJson(Filled<T>()) + ",\"Error\":null}";
  Damage damage;
  int readable = 0;
  for (int i = 0; i < count; ++i) try {
      std::optional<T> data;
      ReadAnswer(damage.To(whole), TypeOf<std::optional<T>>(), &data);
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
