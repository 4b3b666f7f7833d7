/*
 * Sums up the currencies that each chapter's battles pay, then scales a written amount by the
 * ratio between a chapter's sum and the first one's.
 */
#include "game/data/tables/chapter_pay.h"

namespace Varnholt {

constexpr int enoughToCompare = 5;  // in the first chapter: a single shard tells nothing about the next

ChapterPay::ChapterPay(const std::vector<GameRPGLevelDto>& chapters) {
  for (const GameRPGLevelDto& chapter : chapters) {
    // Added before the check for routes, so that a chapter without any still takes its place and
    // positions keep matching chapters.
    Map<int, int>& sums = paid.emplace_back();
    // Only the route with the lowest number counts; adding the others would inflate the sum.
    const auto route = std::ranges::min_element(chapter.routes, {}, &GameRpgRouteDto::route);
    if (route == chapter.routes.end()) continue;
    for (const GamePVERoundDto& round : route->rounds)
      for (const GameResource& reward : round.winRewards)
        if (reward.itemCategory == ItemCategory::Currency) sums[reward.id] += reward.amount;
  }
}

/// Easy to read: after two digits come zeros.
static int Rounded(double amount) {
  // For 1234 the unit is 100, which gives 1200; below 100 it is 1. The amount must be above zero
  // for the logarithm.
  const double unit = std::pow(10, std::max(std::floor(std::log10(amount)) - 1, 0.0));
  return Holdable(int64_t(std::round(amount / unit) * unit));
}

GameResource ChapterPay::Grown(const GameResource& written, int chapter) const {
  if (written.itemCategory != ItemCategory::Currency || written.amount <= 0 || paid.empty()) return written;
  // Chapters past the last one use the last. The check for an empty list above keeps the clamp's
  // bounds in order.
  const int first = paid.front().Get(written.id),
            now = paid[size_t(std::clamp(chapter, 0, Chapters() - 1))].Get(written.id);
  // Rewards never shrink: a chapter that pays no more than the first leaves them as written.
  if (first < enoughToCompare || now <= first) return written;
  GameResource grown = written;
  // Written 50, with sums 20 and 65, makes 162.5, rounded to 160. Calculating in double keeps the
  // fraction and avoids int overflow.
  grown.amount = Rounded(double(written.amount) * now / first);
  return grown;
}

std::vector<GameResource> ChapterPay::Grown(std::vector<GameResource> written, int chapter) const {
  for (GameResource& one : written) one = Grown(one, chapter);
  return written;
}

}  // namespace Varnholt
