/*
 * Pins down three contracts: what a ServiceResult holds after success or failure, how an error
 * code follows from a domain and a number, and which path each route builder returns. The cases
 * share no state and need neither a server nor a running loop.
 */
#include "game/backend/http/service_result.h"

#include <doctest/doctest.h>

#include "game/backend/http/qov_http_path_const.h"

using namespace Qov;

TEST_CASE("a result made from an error has failed, whatever the error is") {
  CHECK(ServiceResult<>().Succeeded());
  CHECK(ServiceResult<>::Success(5).data == 5);
  CHECK(ServiceResult<>::Failed(std::nullopt).error->message == "An exception occured.");
  // A failure may carry data along with its error, so data alone doesn't prove success. Where no
  // error is given, a general one with code 999 takes its place.
  const auto both = ServiceResult<>::Failed(5, std::nullopt);
  CHECK(both.error->code == 999);
  CHECK(both.data == 5);
  CHECK(!ServiceResult<>::Failed(5, ServiceError::NotFound).Answer());
  CHECK(ServiceResult<>::Failed<int>(ServiceError::CustomMessage("why")).error->code == 997);
}

TEST_CASE("errors of the backend's domains lie fifty apart") {
  CHECK(ServiceErrorRegion::Key(ErrorRegion::User, 1) == ServiceError::UserIsBan.code);
  CHECK(ServiceErrorRegion::Key(ErrorRegion::Mail, 3) == ServiceError::InvalidMailAssigned.code);
  CHECK(ServiceErrorRegion::Key(ErrorRegion::Promotion, 1) == ServiceError::PromotionIsNotActive.code);
}

TEST_CASE("routes take in what they are about") {
  // An empty id is written out as zeros, so the path keeps all its segments.
  CHECK(QovHttpPathConst::PostEndPvp({}) == "api/v3/game/battle/pvp/00000000-0000-0000-0000-000000000000/submit");
  CHECK(QovHttpPathConst::GetPublicPlayerProfileRoute(-1) == "api/v1/game/profile/-1");
  CHECK(QovHttpPathConst::PostUpdateHeroLevelRoute(12) == "api/v1/game/profile/heroes/12/upgrade/level");
  CHECK(QovHttpPathConst::PostUpdateHeroStarRoute(12) == "api/v1/game/profile/heroes/12/upgrade/star");
  CHECK(QovHttpPathConst::PostUpdateHeroRarityRoute(12) == "api/v1/game/profile/heroes/12/upgrade/rarity");
  CHECK(QovHttpPathConst::PostUpdateHeroSkillRoute(12, 3) == "api/v1/game/profile/heroes/12/upgrade/skills/3");
  CHECK(QovAdminHttpPathConst::PostUpdateMapRoute(4) == "api/v1/editor/update-map/4");
}
