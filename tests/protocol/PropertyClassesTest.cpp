/*
 * Holds the classes for tanks, rewards, items, stores and chapters against their headers. For each
 * class checkHeader makes an object, fills it, writes it, reads it back and writes it again, and
 * both results must be the same bytes. The bytes must also match those in expected_bytes.txt, so a
 * mistake that writing and reading share is still found.
 */
#include <gtest/gtest.h>

#include "protocol/ChapterMessages.h"
#include "protocol/EveryClass.h"
#include "protocol/ItemMessages.h"
#include "protocol/RewardRecords.h"
#include "protocol/StoreMessages.h"
#include "protocol/TankMessages.h"
#include "protocol/TankRecords.h"

namespace kv::test {

// A list of one class passes through the same checks, its own streams included.
TEST(EveryClass, TankRecords) {
    checkHeader<TankInstance>("TankRecords.h");
}

TEST(EveryClass, TankMessages) {
    checkHeader<NotifyTankList, UpdateTankInstance, NotifyDeleteTank, NotifyGiveTank, NotifyTryTank,
                NotifyTankOpFail, ChangeBattleTank, RequestTankUp, RequestTankStrengthen, RequestTankSkillUp,
                RequestTankEquipItem, RequestTankCreate, RequestTankAssistant>("TankMessages.h");
}

TEST(EveryClass, RewardRecords) {
    checkHeader<SettleItemInfo, GiveItemStruct, SettleAwardInfo, PVE_Evaluation_Result>("RewardRecords.h");
}

TEST(EveryClass, ItemMessages) {
    checkHeader<ITEM_INSTANCE, ITEM_SLOT_UUID, NotifyItemList, UpdateItemInstance, NotifyDeleteItem,
                RequestSwapItem, ItemSwapOk, SaleInfo, RequestSaleItem, RequestCleanUpCont, RequestUseItem,
                NotifyUseItem, GoodsCoinVal, RequestConvertItem, RequestPlantEquip, RequestStrengthenEquip,
                NotifyEquipResult, NotifySettleAward>("ItemMessages.h");
}

// Records and messages may share a list. A class without THIS_MSG_TYPE keeps type 0: its bytes are
// checked like the others, but it isn't sent as a message of its own.
TEST(EveryClass, StoreMessages) {
    checkHeader<STORE_GOODS, RequestOpenStore, NotifyStoreMerchandise, RequestRefreshStore,
                RequestStorePurchase, NotifyStoreError, RequestStoreEnable, CHEST_CONFIG, RequestChestUI,
                NotifyCharChest, RequestChestOpen, NotifyChestResult, NotifyChestError, GoodsBuyInfo,
                BuyGoodsMessage, RejectGoodsBuy, PresentGoodsMessage>("StoreMessages.h");
}

TEST(EveryClass, ChapterMessages) {
    checkHeader<CITY_INFO, CHAPTER_SCENE, RECORD_BRIEF, OnePveRecord, NotifyCityInfoInit, UpdateCityInfo,
                NotifyChapterScenes, NotifyPveRecordList, RequestSelectTutorMap, RequestSweepMap,
                NotifySweepAward, RequestRestMapEnterCount, NotifyHeroEnterCount, NotifyPvePass>(
        "ChapterMessages.h");
}

}  // namespace kv::test
