#pragma once

#include <functional>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "core/LifeCycle.h"
#include "core/ModelBase.h"
#include "player/AwaitedQuery.h"

namespace kv {

/// What the mall sells. The server watches over the limits; here they are only known.
struct HttpGoodsStruct {
    u32 goodsId{};
    i32 slotNo{};
    u32 templetId{};  // the item
    u32 count1{}, count2{}, count3{};
    i32 coinType{};                    // COIN_TYPE
    i32 price1{}, price2{}, price3{};  // only the first counts
    i32 secondLabel{};                 // ResPath::GOODS_STATE_SOURCE_UP_OFFSET_LIST
    i32 goodsType{};
    bool isAgio{};  // the prices below hold
    bool isNew{}, isHot{}, isLimitTime{}, isLimitCount{};
    i32 limitCount{};
    i32 agioPrice1{}, agioPrice2{}, agioPrice3{};
    i32 limitLevel{};
    bool isCashOnly{};
    i32 coinType2{};
    i32 price2_1{}, price2_2{}, price2_3{};
    i32 agioPrice2_1{}, agioPrice2_2{}, agioPrice2_3{};
    u32 charLimitCount{}, charLimitCyc{}, charBuyCount{};
    std::string saleTime, saleTimeOut;

    /// From an element of the answer. What it lacks, or has in another form, is 0.
    void fillGoodStruct(pugi::xml_node goods);
};

struct HttpShopEvent {
    /// Another page has come.
    static constexpr Message<> PAGE_INIT{"pageInit"};
};

/// The page of the mall that was asked for last.
class HttpShopModel : public ModelBase {
public:
    static HttpShopModel& getInstance();

    void setGoodsInfo(pugi::xml_node answer);
    u32 allGoodsNum() const { return m_allGoodsNum; }  // on all pages
    const std::vector<HttpGoodsStruct>& goodsList() const { return m_goodsList; }

private:
    HttpShopModel() = default;

    u32 m_allGoodsNum = 0;
    std::vector<HttpGoodsStruct> m_goodsList;
};

/// A question to the scripts of the mall, for whose answer the player waits.
class MallQuery : public IRelease {
public:
    /// `take` gets the root of the answer, or nothing when there is none that can be read: then the player is
    /// told.
    void ask(const std::string& script, const FetchRequest::Fields& fields,
             std::function<void(pugi::xml_node root)> take);
    /// Nobody hears of an answer that comes later.
    void release() override { m_query.release(); }

private:
    AwaitedQuery m_query;
};

/// Asks for the pages of the mall. One that can't be read leaves the last one on the shelves.
class HttpShopManager : public IRelease {
public:
    void requestShopTank(i32 firstLabel, i32 secondLabel, i32 page, i32 count);
    void release() override { m_query.release(); }

private:
    MallQuery m_query;
    bool m_hasAnswered = false;
};

struct ShopTool {
    static i32 getSinglePrice(const HttpGoodsStruct& goods);
    /// The caller has seen to it that the player can pay. Nothing is sent while another purchase has no
    /// answer, or for a sum that no server would understand.
    static void buyOneItem(const HttpGoodsStruct& goods, i64 count);
};

}  // namespace kv
