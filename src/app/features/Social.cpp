#include "app/features/Features.h"

namespace kv {

void plugInSocial(Feature& feature) {
    feature.notBuilt(WindowId::UI_MAIL, "MailView");
    feature.notBuilt(WindowId::UI_MAIL_CONTENT, "MailContentView");
    feature.notBuilt(WindowId::UI_PVP_RANK, "PvpRankView");
    feature.notBuilt(WindowId::UI_RANK_ENTRANCE, "RankEntranceView");
    feature.notBuilt(WindowId::UI_CHAR_RANK, "CharRankView");
    feature.notBuilt(WindowId::UI_TANKTOP_RANK, "TankTopRankView");
    feature.notBuilt(WindowId::UI_CHAR_POPULAR, "CharPopularView");
}

}  // namespace kv
