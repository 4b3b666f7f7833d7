/*
 * Checks random picks, subsets, shuffles, texts and the weighted set. Where a result must be
 * exact, the next draws are scripted first; where only the contents matter, the results are sorted
 * and compared as a whole.
 */
#include "game/core/helpers/random_helper.h"

#include <doctest/doctest.h>

#include "game/core/helpers/tallowend_utils.h"
#include "game/core/helpers/weighted_array.h"

using namespace Varnholt;

TEST_CASE("a weighted pick takes the first element that reaches the draw") {
  std::vector<int> weights{0, 0, 5, 3, 0};
  // The weights add up to 8, and the running sums are 0, 0, 5, 8, 8. A draw of 0.625 asks for 5,
  // which index 2 just reaches, while 0.63 asks for 5.04 and goes on to index 3. A draw of 0 is
  // reached at once, even by a weight of zero.
  for (auto [draw, index] : {std::pair{0.0, 0}, {0.01, 2}, {0.625, 2}, {0.63, 3}, {0.999999, 3}}) {
    ScriptRandom(RandomKind::Fresh, {draw});
    std::vector<int> order{0, 1, 2, 3, 4};
    CHECK(RandomHelper::RandomElementByWeight(order, [&](int i) { return float(weights[i]); }) == index);
  }
}

TEST_CASE("picks, subsets and shuffles keep every element once") {
  std::vector<int> list{1, 2, 3, 4, 5, 6, 7, 8}, sorted = list;
  CHECK(RandomHelper::SelectRandom(std::vector<int>{}) == 0);
  CHECK(RandomHelper::SelectRandom(std::vector<int>{9}) == 9);
  // SelectRandom and RandomElement draw from different sources, so each needs its own script. With
  // eight elements, 0.99 leads to index 7 and 0.5 to index 4.
  ScriptRandom(RandomKind::Engine, {0.99});
  CHECK(RandomHelper::SelectRandom(list) == 8);
  ScriptRandom(RandomKind::Fresh, {0.5});
  CHECK(RandomHelper::RandomElement(list) == 5);

  // A count beyond the size gives each element once, in mixed order, and a negative count gives
  // none.
  std::vector<int> some = RandomHelper::GetRandomElements(list, 3), all = RandomHelper::GetRandomElements(list, 100);
  CHECK(some.size() == 3);
  CHECK(RandomHelper::GetRandomElements(list, -1).empty());
  RandomHelper::Shuffle(list);
  CHECK(&TallowendUtils::SuffleList(list) == &list);
  for (std::vector<int>* shuffled : {&all, &list}) {
    CHECK(*shuffled != sorted);
    std::sort(shuffled->begin(), shuffled->end());
    CHECK(*shuffled == sorted);
  }
}

TEST_CASE("random texts") {
  CHECK(RandomHelper::RandomNumberStringLength(40).find_first_not_of("0123456789") == std::string::npos);
  CHECK(RandomHelper::RandomStringWithLength(7).size() == 7);
  RandomSource random;
  // Two letters allow 2 texts of length one and 4 of length two. Asking for all 6 leaves no room
  // for a repeated one.
  std::vector<std::string> every = RandomHelper::NextStrings(random, "ab", {1, 2}, 6);
  std::sort(every.begin(), every.end());
  CHECK(every == std::vector<std::string>{"a", "aa", "ab", "b", "ba", "bb"});
}

TEST_CASE("what leaves a weighted set takes only its own share along") {
  WeightedArray set;
  CHECK(!set.GetRandomItem());
  set.AddElement("A", 1);
  set.AddElement("B", 2);
  set.AddElement("C", 3);
  set.Remove("B");
  set.Remove("nobody");
  CHECK(!set.Contains("B"));
  CHECK(set.SumWeight() == 4);
  // After B has left, A holds the first quarter of the total of 4, its upper end included: 0.25
  // still finds A, 0.26 finds C.
  ScriptRandom(RandomKind::Engine, {0.25, 0.26, 1});
  CHECK(set.GetRandomItem() == "A");
  CHECK(set.GetRandomItem() == "C");
  CHECK(set.GetRandomItem() == "C");
  // Clear has to reset the sum too, or the next check would see more than the weight of D.
  set.Clear();
  set.AddElement("D", 2);
  CHECK(set.SumWeight() == 2);
}
