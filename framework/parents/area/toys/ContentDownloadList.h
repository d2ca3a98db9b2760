#pragma once
// The parents' list of the play modules: what is on the device, what can be fetched, and what can make room.
#include <vector>

#include "engine/animation/Curve.h"
#include "framework/parents/area/ViewElements.h"
#include "framework/parents/area/toys/ContentModel.h"

namespace engine {
class CanvasGroup;
class Image;
}  // namespace engine

namespace MirelParentsArea {

// Tells once in an installation what the button beside it does.
class RemoveDownloadComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void Show(bool isFirstViewElement);
  void Hide(bool animated);

 private:
  void OnClick() { Hide(true); }
  engine::Routine Fade(float to);
  engine::Ref<engine::Button> m_Button;
  engine::Ref<engine::CanvasGroup> m_Tooltip;
  engine::Ref<engine::RectTransform> m_TooltipArrowRectTransform;
  float m_FadeAnimationLength = 0.5f;
  engine::Curve m_FadeAnimationCurve;
  // How far it stands beside the button's middle: the first row has no room above it.
  float m_StandardOffset = 0, m_ShiftedOffset = 0;
  bool m_IsShowing = false;
  engine::Routine m_FadeRoutine;
  engine::Listening heard_;
};

// Round at both ends; it follows the progress softly.
class CircularProgressBarComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  float Progress = 0;

 private:
  engine::Ref<engine::Image> m_Fill;
  engine::Ref<engine::SceneObject> m_CapStart, m_CapEnd;
  float m_FillRadius = 0, m_SmoothedProgress = 0;
};

class ContentDownloadViewElement : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Show(std::shared_ptr<IContentModel> model, const std::string& size, bool isFirst,
            ContentDownloadState state);
  engine::Action UpdateRemoveDownloadTooltipAction;  // a toy is removed: everybody knows now how it is done
  void ForceHideRemoveDownloadTooltip();
  void SwitchState(ContentDownloadState state);
  ContentDownloadState CurrentContentDownloadState() const { return m_CurrentState; }
  void AddContent();  // does nothing where that isn't offered
  void OnFrame() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  struct Look {
    ContentDownloadState m_State = ContentDownloadState::Refreshing;
    engine::Ref<engine::CanvasGroup> m_Group;
    void Fields(engine::FieldVisitor& f);
  };
  engine::CanvasGroup* LookOf(ContentDownloadState state) const;
  void Restart(engine::Routine routine);
  engine::Routine Switch(ContentDownloadState state);
  engine::Routine Fade(engine::Ref<engine::CanvasGroup> group, float to);
  void ShowErrorState();
  engine::Routine ShowError();
  void Request(ContentDownloadState state);
  void DidFadeIn(ContentDownloadState state);
  void OnClick();
  void OnCancel();
  void OnLongPress();
  void HideCancelWhenTouchedBeside();

  engine::Ref<MirelStore::GraphicMultiplexerComponent> m_GameIcon;
  engine::Ref<engine::Text> m_GameNameText, m_GameSizeText;
  engine::Ref<engine::Button> m_Button, m_CancelDownloadButton;
  engine::Ref<CircularProgressBarComponent> m_ProgressBar;
  engine::Ref<RemoveDownloadComponent> m_RemoveDownloadComponent;
  std::vector<Look> m_States;
  float m_FadeAnimationLength = 0.65f;
  engine::Curve m_FadeAnimationCurve;

  std::shared_ptr<IContentModel> m_Model;
  ContentDownloadState m_CurrentState = ContentDownloadState::Refreshing;
  bool m_IsFirst = false, m_IsShowingError = false;
  engine::Routine m_SwitchRoutine;
};

// By name.
class ContentListModule : public TextViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;

 protected:
  // They look like this until their toys say something else.
  void AddRows(IProjectContentModel::List models, ContentDownloadState first);
  virtual void DidChange(ContentDownloadState /*state*/) {}
  const std::vector<engine::Ref<ContentDownloadViewElement>>& ViewElementList() const {
    return m_ViewElementList;
  }

 private:
  void UpdateRemoveDownloadTooltip();
  engine::Ref<ContentDownloadViewElement> m_DownloadListViewElement;
  engine::Ref<LocalizedStringDefinition> m_DownloadSize;
  std::vector<engine::Ref<ContentDownloadViewElement>> m_ViewElementList;
};

class ContentDownloadListModule : public ContentListModule {
 public:
  void Repaint(engine::Action completeAction) override;

 private:
  void DidChange(ContentDownloadState state) override;
};

// What parents may add to the app, one by one or all at once.
class ContentProgressiveDisclosureListModule : public ContentListModule {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;

 private:
  void RequestAddAll();
  void RequestInfo();
  engine::Ref<engine::Button> m_InfoButton, m_AddAllButton;
};

}  // namespace MirelParentsArea
