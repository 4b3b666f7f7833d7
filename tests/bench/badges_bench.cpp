#include "engine/assets/asset.h"
#include "game/economy/currency_manager.h"
#include "game/home/badges/noti_button.h"
#include "tests/bench/bench.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

/// A red dot of every kind looks again after a wallet change, for somebody with 1,000 gears and seven heroes.
BENCH(badges_ms) {
  Testbed game("--player magpie --size 54x96");
  game.Do("wait Heroes 60\npass 8");
  const Node* all = Copy(GetAsset<Node>("trials/all_dots"));
  game.Do("pass 1");
  const std::vector<NotiButton*> dots = all->GetAllInChildren<NotiButton>();
  if (dots.size() != TypeOf<TypeNotify>().names.size()) throw std::runtime_error("a kind of dot is missing");
  auto earn = [] { CurrencyManager::Instance()->AddCurrency(CurrencyType::Wood, 1, "", "", false); };
  earn();
  return Bench::MedianMs(
      200,
      [&] {
        for (NotiButton* dot : dots) dot->OnLate();
      },
      earn);
}
