#pragma once
// What comes later: jellies that have crumbled and fruits that were eaten return to their places. It is saved
// with the world.
#include <vector>

#include "modules/Jiggum/objects/JObjectBlueprint.h"
#include "toolkit/saves/Exchange.h"

namespace Jiggum {

struct SpawnOrder {
  float delay = 0, timeLeft = 0;
  Cell position;
  int realm = 1;
  Jelly jelly;                                 // either this,
  JObjectType objectType = JObjectType::None;  // or a thing
  JellyAnimationFlag animation = JellyAnimationFlag::APPEAR_AS_REAPPER;
  int32_t sfxOnSpawnId = 0;  // 0: none

  template <class File>
  void Exchange(File& f);
  bool isForgotten = false;  // a kind that was done at once
};

class OrderManager {
 public:
  void PlaceOrder(const SpawnOrder& order) { orders_.push_back(order); }
  enum class Result { Done, Working };
  // `execute` is asked for each order whose time has come, again and again until it is done.
  template <class Execute>
  void Process(float seconds, Execute&& execute) {
    std::erase_if(orders_, [&](SpawnOrder& order) {
      return (order.timeLeft -= seconds) <= 0 && execute(order) == Result::Done;
    });
  }
  size_t Count() const { return orders_.size(); }
  // What is in somebody's hand is in no section. Only if the app ends before it is put down, it returns to
  // where it was.
  std::vector<SpawnOrder> held;

  template <class File>
  void Exchange(File& f);  // throws engine::ContentError at an order that it doesn't know

 private:
  std::vector<SpawnOrder> orders_;
};

}  // namespace Jiggum
