/*
 * Declares the view as a component that is driven from outside through identifiers and answers
 * with events. InitializeOptions hands over the data for the row, and the two delegates in it are
 * called later, when a preview is about to be shown. Selection and preview are separate calls, so
 * the mark in the row can run ahead of what is shown.
 */
#pragma once
// Draws the home menu: the row of icons, the focused module's preview, the parents' button. It turns taps
// into events and never decides by itself which module is focused.
#include <string>
#include <vector>

#include "app/menu/controls/WrappedScroller.h"
#include "app/menu/view/MenuViewHighlight.h"
#include "app/menu/view/MenuViewIcon.h"
#include "framework/parents/area/ParentsAreaButtonController.h"

namespace VornaletBundle {

// What the view needs to know of one module. IconContent must be set, since it is dereferenced
// when the icon is built.
struct MenuViewOptionSetupData {
  std::string Identifier;
  engine::Ref<engine::SceneObject> IconContent;
  engine::Color IconBackgroundColor;
  engine::Ref<engine::AudioClip> Music;
  // Asked anew each time a preview is set up, so the answer may change between two showings.
  engine::Delegate<MirelContentDownloader::DownloadItem*(const std::string&)> GetDownloadItem;
  // May return null; then no preview is shown and no option counts as highlighted.
  engine::Delegate<engine::Ref<engine::SceneObject>(const std::string&)> GetHighlightContent;
};

class MenuView : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;

  engine::Event<const std::string&, const std::string&> DidSelectOption;  // (previous, new)
  engine::Event<const std::string&> IconWasTapped, HighlightWasTapped;
  engine::Event<> ParentsAreaWasTapped;

  void InitializeOptions(std::vector<MenuViewOptionSetupData> options);
  void UpdateView();
  void Clear();
  void SetSelectedOption(const std::string& identifier, bool animated);
  void MarkShownOption();  // the row marks an icon as soon as it is tapped
  // The option whose preview is shown, not the one marked in the row; empty when there is none.
  // The reference follows later changes, so copy it to keep the value.
  const std::string& GetSelectionOption() const { return m_HighlightedOptionIdentifier; }
  void ShowHighlight(const std::string& identifier, bool animated);
  void PlayIconBarIntroAnimation();
  void PlayIconReflectionStripAnimation(const std::string& identifier);
  void PlayIconBarScrollingAnimation(const std::string& identifier, engine::Action onCompleted);
  bool IsIconOffScreen(const std::string& identifier) const;
  // Worked out in InitializeOptions, and 0 before that.
  float TotalIconBarIntroAnimationTime() const { return m_TotalIconBarIntroAnimationTime; }
  WrappedScroller* IconBarScroller() const { return m_IconBarScroller.Get(); }

  void Show();
  void Hide();
  // Looks at the view's own object, so the view counts as hidden after Hide even while its options
  // live on.
  bool IsHidden() const { return !Owner().IsActive(); }
  void OnWillTransitionIn();
  void OnWillTransitionOut();

 private:
  struct Option {
    MenuViewOptionSetupData Data;
    engine::Ref<engine::SceneObject> Icon;     // the original; what is seen may be a copy
    engine::Ref<MenuViewHighlight> Highlight;  // while it is shown
  };
  Option* Find(const std::string& identifier);
  // The cast is sound because the other Find changes nothing; it lets const methods share the one
  // search.
  const Option* Find(const std::string& identifier) const {
    return const_cast<MenuView*>(this)->Find(identifier);
  }
  MenuViewIcon* IconOnScreen(const Option& option) const;
  engine::Vector2 FocusOf(const Option* option) const;
  void OnIconTapped(engine::SceneObject* icon);
  void OnHighlightTouchUp(MirelTouch::TouchArea&, MirelTouch::Touch& touch);
  void OnParentsAreaClicked() { ParentsAreaWasTapped(); }

  engine::Ref<WrappedScroller> m_IconBarScroller;
  engine::Ref<engine::SceneObject> m_IconRootPrefab;
  float m_IntroAnimationInitialDelay = 0.85f, m_IntroAnimationDelayStep = 0.06f;
  engine::Ref<MirelCore::Layer> m_HighlightLayer;
  float m_HighlightTransitionDuration = 0;
  engine::Ref<MirelTouch::TouchAreaObserver> m_HighlightTouchAreaObserver;
  engine::Ref<MirelParentsArea::ParentsAreaButtonController> m_ParentsAreaButtonController;
  engine::Ref<engine::Camera> m_Camera;
  engine::Ref<MirelAudio::AudioSet> m_AudioSet;
  engine::Ref<engine::SceneObject> m_AlphaBlocker;

  std::vector<Option> m_Options;  // in the row's order
  // Two lifetimes: heard_ ends when the view is disabled, rowHeard_ when the options are cleared.
  engine::Listening heard_, rowHeard_;
  float m_TotalIconBarIntroAnimationTime = 0;
  std::string m_HighlightedOptionIdentifier;
};

}  // namespace VornaletBundle
