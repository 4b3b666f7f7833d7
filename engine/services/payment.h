#pragma once
#include "engine/base/map.h"
#include "engine/events/event.h"
#include "engine/format/date_time.h"
#include "engine/services/service.h"

namespace Engine {

/// What became of a purchase. `Later`: the player has ordered, and the money is on its way.
ENUM(PaymentAnswer, Paid, Later, Cancelled, Refused, NoConnection)

/// The phone's store, where things cost real money; here none moves. Its orders stay open until the game has given the
/// goods, whatever becomes of the game's own files meanwhile.
class Payment : public Service {
public:
  struct Order {
    std::string id, product;
    std::string player;  // who ordered, and what for, both as the game told it
    std::string goods;
    DateTime paidAt;  // the beginning of time when it was paid at once: clocks can be set back
    bool IsPaid() const { return paidAt <= DateTime::UtcNow(); }
    FIELDS(Order, id, product, player, goods, paidAt)
  };
  struct Result {
    PaymentAnswer answer = PaymentAnswer::Cancelled;
    std::string order;  // none without an order
  };

  Payment() : Service("payment") {}
  static Payment& Get();

  /// What each product costs, as players read it.
  void SetPrices(Map<std::string, std::string> texts) { prices = std::move(texts); }
  std::string PriceText(const std::string& product) const { return prices.Get(product); }

  /// One at a time: the player is asked on a sheet, and pays or not.
  Task<Result> Buy(std::string product, std::string player, std::string goods);
  const std::vector<Order>& OpenOrders() { return Book().open; }
  /// Since the store knows this device.
  int OrdersEver() { return Book().ordersEver; }
  /// What is still owed of it has changed; from now on it goes by another id.
  void Amend(const std::string& order, std::string goods);
  void Finish(const std::string& order);
  /// The game knows that player by another name from now on.
  void Rename(const std::string& player, const std::string& now);

  /// For whoever draws the sheet, with the product. While nobody does, players pay without being asked.
  Event<const std::string&> asked;
  void Answer(bool pays) { playersAnswer.SetResult(pays); }

  bool playerCancels = false;                  // without a sheet
  std::optional<float> secondsUntilPaid = {};  // the game hears `Later`, and the money comes so long after the order

private:
  struct OrderBook {
    int ordersEver = 0;
    std::vector<Order> open;
    FIELDS(OrderBook, ordersEver, open)
  };
  Task<bool> AskPlayer(const std::string& product);
  OrderBook& Book();
  bool Keep();

  Map<std::string, std::string> prices;
  OrderBook book;
  bool isBookRead = false;
  Completion<bool> playersAnswer;
};

}  // namespace Engine
