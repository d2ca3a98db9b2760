#pragma once
// The base of every screen for parents. A coordinator opens it through the runner, which calls the hooks in
// this order: OnWillAppear, Repaint, Appear, OnDidAppear ... OnWillDisappear, Disappear, OnDidDisappear.
#include <map>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/text/TextLayout.h"

namespace engine {
class Canvas;
class CanvasGroup;
class RectTransform;
class Text;
}  // namespace engine

namespace MirelStore {

class IViewListener;

class View : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnPause(bool paused) override { ApplicationPauseAction(paused, *this); }
  void OnFocus(bool focused) override { ApplicationFocusAction(focused, *this); }
  void OnDestroy() override { BackAction = {}; }

  engine::Ref<engine::Canvas> Canvas();      // the one that it is drawn on
  engine::Ref<engine::CanvasGroup> Group();  // all of it fades together
  engine::RectTransform* RectTransform() const;
  bool IsFullscreen() const { return m_IsFullscreen; }                      // no scene is seen behind it
  bool HidesPrevious() const { return m_HidesPrevious; }                    // the screen that it lies on
  bool PauseBackgroundContent() const { return m_PauseBackgroundContent; }  // that scene stands still

  engine::Delegate<void(bool, View&)> ApplicationPauseAction, ApplicationFocusAction;
  engine::Action BackAction;
  bool EscapeButtonCallsBackAction = true;
  bool IsBusy = false;  // while it comes, goes, or something is under way: buttons do nothing
  void DispatchBackAction() { InvokeIfNotBusy(BackAction); }
  void InvokeIfNotBusy(engine::Action block) {
    if (!IsBusy) block();
  }
  virtual void OnEscapeButtonPressed();

  virtual void OnWillAppear(bool animated);
  virtual void OnDidAppear(bool animated);
  virtual void OnWillDisappear(bool animated);
  virtual void OnDidDisappear(bool animated);
  virtual engine::Routine Appear(bool animated);
  virtual engine::Routine Disappear(bool animated);
  // While another screen lies on it, it takes no touches.
  engine::Routine Cover(bool hides, bool animated);
  engine::Routine Uncover(bool animated);

  // Takes over what has changed: texts, portfolio, fonts of the language.
  virtual void Repaint();

  // For pictures of each page of a screen; page 0 is the screen's own.
  virtual void InitializeDummyValues();
  virtual int NumberOfPages() const;
  virtual engine::Routine ShowPage(int pageIndex);

 private:
  struct TextStyle {
    engine::Ref<engine::Text> text;
    engine::Ref<engine::Font> font;
    engine::FontStyle fontStyle;
  };
  std::vector<engine::Ref<IViewListener>> Listeners() const;
  void ApplyFontStyleFix();

  engine::Ref<engine::Canvas> m_Canvas;
  engine::Ref<engine::CanvasGroup> m_Group;
  bool m_IsFullscreen = true, m_HidesPrevious = false, m_PauseBackgroundContent = true;
  std::map<const engine::Text*, TextStyle> m_StyledTexts;  // as they were before they got another font
};

}  // namespace MirelStore
