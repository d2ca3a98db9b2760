#pragma once
// The menu's banner: another picture each time that the menu can be seen, none while a screen covers it.
#include "app/store/StoreObserver.h"
#include "engine/core/Fields.h"
#include "framework/mirelstore/crossappnavigation/CrossAppNavigationBanner.h"

namespace VornaletBundle {

class MenuBanner : public engine::Component, public IStoreObserver {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Banner", m_Banner); }
  void OnStart() override { m_Banner->Show(); }
  void OnStoreOpen(bool) override { m_Banner->Hide(); }
  void OnStoreClose() override { m_Banner->Show(); }

 private:
  engine::Ref<MirelCrossAppNavigation::CrossAppNavigationBannerController> m_Banner;
};

}  // namespace VornaletBundle
