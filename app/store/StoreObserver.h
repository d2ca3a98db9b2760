#pragma once
// Those in the menu who want to know when one of the store's screens covers it.

namespace VornaletBundle {

class IStoreObserver {
 public:
  virtual ~IStoreObserver() = default;
  virtual void OnStoreOpen(bool isOverlay) = 0;  // an overlay leaves the menu in sight
  virtual void OnStoreClose() = 0;
};

}  // namespace VornaletBundle
