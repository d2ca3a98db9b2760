#pragma once
// The one entry of touch for the app's own screens. Switching it off cancels every touch.
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "framework/play/touch/SingleTouchHandler.h"

namespace MirelTouch {

class TouchDispatcher : public engine::Component {
 public:
  static engine::Ref<TouchDispatcher> Instance();  // none once the app quits
  // All fingers on the menu's objects at once, for while something covers them.
  static void SetTouchEnabled(bool enabled) {
    if (engine::Ref<TouchDispatcher> dispatcher = Instance()) dispatcher->SetEnabled(enabled);
  }

  // An observer that is known already gets the new settings.
  void Add(ISingleTouchObserver* observer, int priority = 0, bool swallowsTouches = true) {
    m_SingleTouchHandler.Add(observer, priority, swallowsTouches);
  }
  void Remove(const ISingleTouchObserver* observer) { m_SingleTouchHandler.Remove(observer); }
  void Add(IMultiTouchObserver* observer, int priority = 0);
  void Remove(const IMultiTouchObserver* observer);
  int TouchCount() const { return static_cast<int>(m_Touches.size()); }

  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  struct MultiTouchBinding {
    IMultiTouchObserver* Observer;
    int Priority;
  };
  void Poll();
  void Dispatch(TouchPhase phase);
  static inline engine::Ref<TouchDispatcher> instance_;
  SingleTouchHandler m_SingleTouchHandler;
  std::vector<MultiTouchBinding> m_MultiTouchBindings;
  std::vector<std::shared_ptr<Touch>> m_Touches;  // as they began
};

}  // namespace MirelTouch
