// What waits on the notice board.
#include "game/backend/services/notice_board_service.h"
#include "server/backend.h"
#include "server/net/routes.h"
#include "tests/drivers/choice.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

// "notice Ahoy with Coin 5" has the texts "Ahoy" and "Coin" and the number 5: a letter that says
// Ahoy and encloses 5 of that currency.
static void LeaveNotice(Testbed& game, const Step& step) {
  const auto type = Chosen<CurrencyType>(step.texts[1], "currency");
  const GameResource enclosed{ItemCategory::Currency, int(type), int(step.numbers[0])};
  // Goes straight to the backend; the running game isn't told.
  game.Backend().LeaveNotice(SignedInPlayer(), {{}, 0, {enclosed}, "", step.texts[0]});
}
static const StepForm noticeStep("notice TEXT with CURRENCY N", "a letter that comes with the next sign-in",
                                 LeaveNotice);

static void ForgetNotices(Testbed& game, const Step&) {
  game.Backend().ActAs(SignedInPlayer(), [](Server::Call& call) {
    // Deletes the player's claims of this one kind; their other claims, and those of other
    // players, stay.
    call.data.Do("DELETE FROM claims WHERE player = ? AND what = 'notice'", call.player);
  });
}
static const StepForm unreadStep("notices unread", "those for all players come once more; prepared players know them",
                                 ForgetNotices);

}  // namespace Varnholt
