#pragma once
// Shows every screen for parents in every language, in a scene for developers. Arrows go to the next screen
// and page, comma and full stop to the next language; a walk goes through all of them by itself and takes
// pictures.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/base/objects/CoroutineHelper.h"
#include "framework/parents/dev/ViewCapture.h"
#include "framework/play/navigation/SceneController.h"
#include "framework/play/touch/Touch.h"

namespace MirelStore {

class StoreLocalizationSceneController : public MirelNavigation::SceneController {};

class StoreLocalizationViewController : public engine::Component, public MirelTouch::ISingleTouchObserver {
 public:
  enum class CaptureOutputTypes : int32_t { Default, CSVCapture };
  struct AutoPlayConfig {
    bool Restart = false;  // from the first screen, not from the one after that which is shown
    float DelaySeconds = 0;
    bool IncludeAllLanguages = false;
    bool CaptureScreenshots = false;
    std::string ScreenshotFileSuffix;
  };
  static constexpr const char* IndexKey = "MirelStore.Dev.StoreDevLocalizationViewController.Index";
  static constexpr const char* LastOutputFilePathKey = "MirelStore.StoreLocalization.LastOutputFilePath";

  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnStart() override { StartRoutine(Begin()); }
  void OnFrame() override;
  void OnGui() override;
  void OnDisable() override;
  bool OnTouchBegan(MirelTouch::Touch& touch) override;

  // Nothing happens while a walk runs.
  void StartAutomatedCapture(const AutoPlayConfig& config, engine::Action callback);
  engine::Event<StoreLocalizationViewController*> OnAutomatedCaptureComplete;
  bool IsCycling() const { return m_Routines.IsRunningCoroutine("Auto"); }
  float AutoPlayProgress = 0;  // 0 to 1
  std::string AutoPlayInfo;
  static std::string LastOutputFilePath();
  static void ClearPlayerPrefs();
  engine::Ref<MirelStore::View> View() const { return m_ViewStruct.View; }
  int Index() const { return m_Index; }

 private:
  using Template = engine::Ref<MirelStore::View>;
  engine::Routine Begin();
  void ApplyPortfolioOfCommandLine();
  void SetIndex(int index);

  engine::Routine GoToViewImpl(Template view, bool animated);
  engine::Routine HideCurrent(bool animated);
  engine::Ref<MirelStore::View> CopyOf(const Template& view);
  bool Fill(MirelStore::View& view) const;
  engine::Routine GoToNextView();
  engine::Routine GoToPreviousView();
  void StepPage(int step);
  void StepLanguage(int step);
  static void SetLanguage(const MirelLocalization::Language& language);

  engine::Routine AutoPlay(AutoPlayConfig config);
  engine::Routine RunLanguage(AutoPlayConfig config, MirelLocalization::Language language);
  engine::Routine Capture(std::string suffix, MirelLocalization::Language language);
  std::string SuffixAmongSame() const;
  void DrawWindow();
  bool IsGuiVisible() const { return m_IsGuiEnabled && !IsCycling(); }

  std::vector<Template> m_Views;  // in the order of the walk
  CaptureOutputTypes m_CaptureOutputType = CaptureOutputTypes::Default;
  bool m_IsUsingInputKeys = true, m_IsGuiEnabled = false;
  AutoPlayConfig m_CurrentAutoPlayConfig;
  float m_NonCaptureCycleTime = 3;
  int m_Index = 0, m_CurrentPage = 0, m_CurrentLanguageIndex = 0;
  std::map<const MirelStore::View*, engine::Ref<MirelStore::View>> m_SpawnedViews;
  ViewStruct m_ViewStruct;
  std::shared_ptr<ILocalizationScreenCapture> m_Capture;
  int m_ShownViews = 0, m_Screenshots = 0;  // in this walk
  float m_ProgressStep = 0;
  engine::Rect m_WindowRect{0, 0, 350, 315};
  engine::Vector2 m_Scroller;
  MirelUtils::CoroutineHelper m_Routines{this};
};

}  // namespace MirelStore
