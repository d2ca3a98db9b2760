#pragma once
// Moves the app between the menu (the project), a play module (the content) and the error scene.
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "framework/app/toys/ContentInfo.h"
#include "framework/app/toys/ScreenRotation.h"
#include "framework/base/objects/CoroutineHelper.h"
#include "framework/base/objects/Singleton.h"
#include "framework/delivery/assets/SceneReference.h"

namespace MirelNavigation {
class SceneController;
class SceneNavigator;
class SceneTransition;
}  // namespace MirelNavigation

namespace VornaletApp {

class LoadingSpinner;

enum class ProjectNavigatorState {
  Unknown,
  Project,
  NavigateToContent,
  Content,
  NavigateToProject,
  NavigateToError,
  Error
};

class ProjectNavigator : public MirelCore::Singleton<ProjectNavigator> {
 public:
  static constexpr const char* kObjectName = "ProjectNavigator";
  using Content = engine::Ref<VornaletApp::ContentInfo>;

  static void Init();  // once the first scene has loaded
  static void ApplyContentSettings(const VornaletApp::ContentInfo& content);
  static void ApplyDefaultSettings();

  engine::Event<const Content&> DidNavigateToContent, WillNavigateToContent, WillExitFromContent,
      DidExitFromContent, DidNavigateToProject, WillNavigateToProject;
  // (content, kind of the error, message)
  engine::Event<const Content&, const std::string&, const std::string&> DidNavigateToError,
      WillNavigateToError;

  const Content& ContentInfo() const { return m_ContentInfo; }  // also after it failed to load
  ProjectNavigatorState State() const { return m_State; }
  // For a move that the navigator didn't make itself.
  void SetState(ProjectNavigatorState state);
  VornaletApp::ContentLoaderError ContentLoaderError() const { return m_ContentLoaderError; }
  bool IsBusy() const;
  bool IsReady() const { return !IsBusy(); }

  // The plain forms throw std::logic_error when the move isn't possible now.
  bool CanNavigateToProject() const;
  bool TryNavigateToProject();
  void NavigateToProject();
  // From another module only when that is authorized.
  bool CanNavigateToContent(const Content& content, bool isNavigationFromContentAuthorized) const;
  bool TryNavigateToContent(const Content& content, bool isNavigationFromContentAuthorized);
  void NavigateToContent(const Content& content, bool isNavigationFromContentAuthorized);
  void NavigateToError(VornaletApp::ContentLoaderError errorType, const std::string& errorMessage);

  // Leaves a module that is open, without showing another scene.
  engine::Routine ExitFromContent(Content content);
  // Covers the screen, as the way to the menu does at its beginning: for a module that puts its scenes away
  // before that. The cover goes with the way.
  engine::Routine Cover();
  // Over the screen from the moment the old scene is covered until the new one appears.
  engine::Ref<LoadingSpinner> CreateLoadingSpinner(const engine::Ref<engine::SceneObject>& original,
                                                   engine::Delegate<int()> updateProgress);

  void OnQuit() override;

 private:
  using Transition = engine::Ref<MirelNavigation::SceneTransition>;
  engine::Routine RunMove(engine::Routine move, ProjectNavigatorState during);
  engine::Routine GoToContent(Content next);
  engine::Routine GoToProject();
  engine::Routine GoToError(VornaletApp::ContentLoaderError errorType, std::string errorMessage);
  engine::Routine NavigateTo(MirelCore::SceneReference scene, Transition transition, bool* arrived);
  void OnScreenCovered(MirelNavigation::SceneController* next, MirelNavigation::SceneTransition*);
  engine::Routine UnloadScenesOf(std::string path);
  std::string Describe(const char* move, const Content& content) const;

  Content m_ContentInfo;
  ProjectNavigatorState m_State = ProjectNavigatorState::Unknown;
  VornaletApp::ContentLoaderError m_ContentLoaderError = VornaletApp::ContentLoaderError::None;
  std::optional<ScreenRotation> m_ScreenRotation;  // of before the module
  std::optional<std::string> m_LoadedScope;
  MirelUtils::CoroutineHelper m_Coroutines{this};
  engine::Listening heard_;
  Transition cover_;
};

}  // namespace VornaletApp
