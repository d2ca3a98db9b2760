#pragma once
// How parts of a screen hear what happens to it.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace MirelStore {

class View;

class IViewListener : public engine::Component {
 public:
  virtual void OnViewWillAppear(View& view, bool isAnimated) = 0;
  virtual void OnViewDidAppear(View& view, bool isAnimated) = 0;
  virtual void OnViewWillDisappear(View& view, bool isAnimated) = 0;
  virtual void OnViewDidDisappear(View& view, bool isAnimated) = 0;
  virtual void OnViewRepaint(View& view) = 0;
  virtual void OnViewRepaintCompleted(View& view) = 0;
  virtual void OnInitializeDummyValues(View& view) = 0;
  virtual void OnShowPage(View& view, int pageIndex) = 0;
  virtual int GetNumberOfPages() = 0;
};

// Tells whoever sets a callback. Each has room for one.
class ViewListener : public IViewListener {
 public:
  engine::Delegate<void(View&, bool)> ViewWillAppearImpl, ViewDidAppearImpl, ViewWillDisappearImpl,
      ViewDidDisappearImpl;
  engine::Delegate<void(View&)> ViewRepaintImpl, ViewRepaintCompletedImpl, InitializeDummyValuesImpl;
  engine::Delegate<void(View&, int)> ShowPageImpl;
  engine::Delegate<int()> GetNumberOfPagesImpl;

  void OnViewWillAppear(View& view, bool isAnimated) override { ViewWillAppearImpl(view, isAnimated); }
  void OnViewDidAppear(View& view, bool isAnimated) override { ViewDidAppearImpl(view, isAnimated); }
  void OnViewWillDisappear(View& view, bool isAnimated) override { ViewWillDisappearImpl(view, isAnimated); }
  void OnViewDidDisappear(View& view, bool isAnimated) override { ViewDidDisappearImpl(view, isAnimated); }
  void OnViewRepaint(View& view) override { ViewRepaintImpl(view); }
  void OnViewRepaintCompleted(View& view) override { ViewRepaintCompletedImpl(view); }
  void OnInitializeDummyValues(View& view) override { InitializeDummyValuesImpl(view); }
  void OnShowPage(View& view, int pageIndex) override { ShowPageImpl(view, pageIndex); }
  int GetNumberOfPages() override { return GetNumberOfPagesImpl(); }

  // The one on the component's object, which gets one if need be.
  static ViewListener& Of(const engine::Component& component) {
    return *component.Owner().GetOrAdd<ViewListener>();
  }
};

// What follows the makers' portfolio: brought up to date with each repaint of its screen.
class AbstractPortfolioComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_UpdateContentOnEnable", m_UpdateContentOnEnable); }
  void OnEnable() override;
  virtual void UpdateContent() = 0;

 private:
  bool m_UpdateContentOnEnable = false;
};

}  // namespace MirelStore
