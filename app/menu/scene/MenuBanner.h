#pragma once
// The menu's banner: another picture each time that the menu can be seen, with a figure that comes in anew.
// None while a screen covers it.
#include "app/store/StoreObserver.h"
#include "engine/core/Fields.h"
#include "framework/parents/promo/otherapps/CrossAppNavigationBanner.h"
#include "framework/pictures/flipbooks/FigureAnimation.h"

namespace VornaletBundle {

class BannerAnimation : public MirelMesh::FigureAnimation {};

class MenuBanner : public engine::Component, public IStoreObserver {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Banner", m_Banner), f("m_Animation", m_Animation); }
  void OnStart() override { Show(); }
  void OnStoreOpen(bool) override { m_Banner->Hide(); }
  void OnStoreClose() override { Show(); }

 private:
  void Show() {
    m_Banner->Show();
    if (m_Animation) m_Animation->Play();
  }
  engine::Ref<MirelCrossAppNavigation::CrossAppNavigationBannerController> m_Banner;
  engine::Ref<BannerAnimation> m_Animation;
};

}  // namespace VornaletBundle
