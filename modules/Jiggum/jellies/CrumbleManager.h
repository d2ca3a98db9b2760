#pragma once
// Crumbling jellies break after a second under somebody's feet, and come back two seconds later.
#include <map>

#include "modules/Jiggum/jellies/JellyManager.h"
#include "modules/Jiggum/world/OrderManager.h"

namespace Jiggum {

class CrumbleManager {
 public:
  CrumbleManager(JellyManager& jellies, OrderManager& orders, int realm)
      : jellies_(jellies), orders_(orders), realm_(realm) {}
  void CrumbleAt(Cell cell);  // again in every frame in which somebody stands on it
  void Tick(float seconds);

 private:
  struct CrumbleCase {
    float crumbleTimer = 0, sinceContact = 0;
  };
  bool TickCase(Cell cell, CrumbleCase& crumble, float seconds);  // true when it has ended
  JellyManager& jellies_;
  OrderManager& orders_;
  int realm_;
  std::map<Cell, CrumbleCase> activeCrumble_;
};

}  // namespace Jiggum
