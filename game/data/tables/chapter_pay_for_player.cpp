/*
 * Keeps the one shared ChapterPay and grows rewards for the chapter in the current profile.
 */
#include "engine/reflection/static.h"
#include "game/backend/qov_app.h"
#include "game/data/tables/chapter_pay.h"

namespace Varnholt {

static Static<ChapterPay> ofTables;

ChapterPay& ChapterPay::Get() { return *ofTables; }

static int ChapterOfPlayer() {
  const auto& profile = Qov::QovApp::Instance().profile;
  // Without a profile this is chapter 0, for which Grown returns amounts as written.
  return profile ? profile->rpgLevel : 0;
}

GameResource ChapterPay::ForPlayer(const GameResource& written) { return Get().Grown(written, ChapterOfPlayer()); }
std::vector<GameResource> ChapterPay::ForPlayer(std::vector<GameResource> written) {
  return Get().Grown(std::move(written), ChapterOfPlayer());
}

}  // namespace Varnholt
