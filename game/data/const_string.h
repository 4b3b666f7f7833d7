/// Names that several areas of the game share.
#pragma once

namespace Varnholt {

namespace ConstString {
constexpr const char* PLAYERPREFS_LANGUAGE = "language";  // preference: "EN" when absent

constexpr const char* TAG_PLAYER = "Player";  // the squad
constexpr const char* TAG_ENEMY = "Enemy";    // its foes

// Told to analytics: videos that pay, and cards that could not be offered.
constexpr const char* videoads_show_ready = "videoads_show_ready";
constexpr const char* videoads_show_notready = "videoads_show_notready";
constexpr const char* videoads_show = "videoads_show";
constexpr const char* videoads_show_failed = "videoads_show_failed";
constexpr const char* videoads_finish = "videoads_finish";
constexpr const char* videoads_click = "videoads_click";
constexpr const char* error_random_card_1 = "error_random_card_1";  // there was none
constexpr const char* error_random_card_2 = "error_random_card_2";  // none could be picked
}  // namespace ConstString

/// Preferences that are read and written by their names.
namespace PlayerPrefsKey {
constexpr const char* DAY_OPEN = "dayopen";  // date of the last start; a device without it is a new player's
constexpr const char* ROUND_REPAIR_CASTLE = "roundPlayToRepairCastle";
constexpr const char* LAST_FETCH_METADATA = "LastFetchMetadata";  // when the tables were last looked for
constexpr const char* LOCAL_USER_ID = "localuserid";
constexpr const char* REMOTE_USER_ID = "remoteuserid";
constexpr const char* REQUIRE_LOGIN = "locallogin";
}  // namespace PlayerPrefsKey

}  // namespace Varnholt
