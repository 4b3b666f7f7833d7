#include "game/home/notices/notice_board_popup.h"

namespace Varnholt {

void NoticeBoardPopup::CheckAndShowNotice(Callback<> onComplete) { onComplete(); }

}  // namespace Varnholt
