/*
 * Moves the app between the menu, a content module and the error scene, as a state machine driven
 * by coroutines. A Navigate method sets m_State to a moving state and starts a GoTo routine inside
 * RunMove(), which deals with a move that broke off. The GoTo routines show scenes through
 * NavigateTo() and load or unload the module in between. They share m_State, m_ContentInfo, cover_
 * and m_LoadedScope, and a move is over once the state is Project, Content or Error. Init() has to
 * run first: it leaves the Unknown state and creates the defaults that leaving a module puts back.
 */
#include "framework/app/ways/ProjectNavigator.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Scenes.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/app/ways/LoadingSpinner.h"
#include "framework/app/ways/ProjectInfo.h"
#include "framework/delivery/assets/SceneMap.h"
#include "framework/play/navigation/SceneController.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "framework/play/navigation/SceneTransition.h"
#include "framework/play/touch/TouchDispatcher.h"

using namespace engine;
using MirelNavigation::FadeTransition;
using MirelNavigation::SceneNavigator;
using MirelNavigation::SceneTransition;
using State = VornaletApp::ProjectNavigatorState;
using LoadError = VornaletApp::ContentLoaderError;

namespace VornaletApp {

// --- Settings

void ProjectNavigator::Init() {
  DynamicsManager::CreateDefaultDynamicsManager();
  Physics2DSettings::CreateDefaultPhysics2DSettings();
  TimeManager::CreateDefaultTimeManager();
  Instance()->m_ContentInfo = nullptr;
  // Until this is set the state is Unknown, which IsBusy() counts as busy, so moves to the menu or
  // to a module are refused.
  Instance()->m_State = State::Project;
  FadeTransition::SetColor({0, 0, 0, 0});
}

void ProjectNavigator::ApplyContentSettings(const VornaletApp::ContentInfo& content) {
  // Each of the three is optional. What the module doesn't bring stays as it is, which is why the
  // defaults have to be back in force before this is called.
  if (content.DynamicsManager()) content.DynamicsManager()->Push();
  if (content.Physics2DSettings()) content.Physics2DSettings()->Push();
  if (content.TimeManager()) content.TimeManager()->Push();
}

void ProjectNavigator::ApplyDefaultSettings() {
  DynamicsManager::DefaultDynamicsManager()->Push();
  Physics2DSettings::DefaultPhysics2DSettings()->Push();
  TimeManager::DefaultTimeManager()->Push();
}

// --- What may be done now

bool ProjectNavigator::IsBusy() const {
  // Unknown counts as busy like the three moving states. In a resting state the SceneNavigator can
  // still be occupied with a navigation of its own, so it is asked as well.
  if (m_State != State::Project && m_State != State::Content && m_State != State::Error) return true;
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  return navigator && navigator->IsBusy();
}

void ProjectNavigator::SetState(ProjectNavigatorState state) { m_State = state; }

bool ProjectNavigator::CanNavigateToProject() const {
  // From the menu itself there is no way to the menu: the state Project gives false.
  return !IsBusy() && (m_State == State::Content || m_State == State::Error);
}

bool ProjectNavigator::CanNavigateToContent(const Content& content, bool fromContentAuthorized) const {
  if (IsBusy() || !content) return false;
  // An open module can only be left for a different one. After an error the same module may be
  // chosen again, since the line below doesn't compare.
  if (m_State == State::Content) return fromContentAuthorized && m_ContentInfo && !(content == m_ContentInfo);
  return m_State == State::Project || m_State == State::Error;
}

std::string ProjectNavigator::Describe(const char* move, const Content& content) const {
  return Format("Cannot navigate to {0}. Is Ready? {1} | Current State: {2} | Content Info: {3}", move,
                IsReady(), NameOf(m_State), content ? content->Name() : "");
}

bool ProjectNavigator::TryNavigateToProject() {
  bool can = CanNavigateToProject();
  if (can) NavigateToProject();
  return can;
}

bool ProjectNavigator::TryNavigateToContent(const Content& content, bool fromContentAuthorized) {
  bool can = CanNavigateToContent(content, fromContentAuthorized);
  if (can) NavigateToContent(content, fromContentAuthorized);
  return can;
}

void ProjectNavigator::NavigateToProject() {
  if (!CanNavigateToProject()) throw std::logic_error(Describe("project", m_ContentInfo));
  // Set before the coroutine starts, so a second call finds the navigator busy. RunMove() also
  // gets this value, to tell later whether the move got anywhere.
  m_State = State::NavigateToProject;
  m_Coroutines.StartCoroutine("NavigateToProject", RunMove(GoToProject(), m_State));
}

void ProjectNavigator::NavigateToContent(const Content& content, bool fromContentAuthorized) {
  if (!CanNavigateToContent(content, fromContentAuthorized))
    throw std::logic_error(Describe("content", content));
  m_State = State::NavigateToContent;
  m_Coroutines.StartCoroutine("NavigateToContent", RunMove(GoToContent(content), m_State));
}

void ProjectNavigator::NavigateToError(LoadError errorType, const std::string& errorMessage) {
  // Doesn't ask whether the navigator is busy, because the running moves call this themselves to
  // give up. The new state then tells the RunMove() of the old move that it has nothing more to
  // do.
  m_ContentLoaderError = errorType;
  m_State = State::NavigateToError;
  m_Coroutines.StartCoroutine("NavigateToError", RunMove(GoToError(errorType, errorMessage), m_State));
}

// --- The moves

// A move that ends by an exception leads to the error scene; it doesn't leave the app busy with touch off.
Routine ProjectNavigator::RunMove(Routine move, ProjectNavigatorState during) {
  // A move that gets to its end has changed m_State by itself. If it still has the value of the
  // start, the move broke off on the way.
  co_await move;
  if (m_State != during || World::Quitting()) co_return;
  // A failed way to the error scene just ends in Error. Calling NavigateToError() again here could
  // go round for ever.
  if (during == State::NavigateToError)
    m_State = State::Error;
  else
    NavigateToError(LoadError::UnknownError, "The move ended by an exception.");
}

Routine ProjectNavigator::Cover() {
  Ref<ProjectInfo> project = ProjectInfo::Instance();
  // While a cover is there, a second call returns at once and doesn't put another one on top.
  if (cover_ || !project || !project->NavigateToProjectTransition()) co_return;
  cover_ = Instantiate(project->NavigateToProjectTransition());
  // Hangs on the navigator's own object, so it doesn't go away with the scene that is being left.
  cover_->Owner().SetParent(&Owner());
  cover_->Direction = MirelNavigation::Directions::Out;
  co_await cover_->Run();
}

// Waits its turn, goes there, and says whether the scene is really shown: a navigation may be refused, and a
// scene may fail to load.
Routine ProjectNavigator::NavigateTo(MirelCore::SceneReference scene, Transition transition, bool* arrived) {
  *arrived = false;
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  if (!navigator) co_return;
  co_await Until([&] { return navigator->IsReady(); });
  // A scene that is already the current one isn't shown again; the check at the end then reports
  // it as arrived.
  if (navigator->CurrentScene() != scene) {
    // Each direction gets its own instance of the template, so setting the duration below doesn't
    // change the configured transition.
    auto copy = [&] { return transition ? Instantiate(transition) : Transition(); };
    Transition out = copy(), in = copy();
    // The cover already hides the old scene, so the way out needs no time.
    if (out && cover_) out->Duration = 0;
    // Listens for this one navigation only. Navigations that the module makes itself don't reach
    // OnScreenCovered() this way.
    heard_.To(navigator->OnSceneWillTransitionIn, this, &ProjectNavigator::OnScreenCovered);
    navigator->NavigateToScene(scene, out.Get(), in.Get(), nullptr, true, true);
    co_await Until([&] { return navigator->IsReady(); });
    heard_.End();
  }
  // Still there if OnScreenCovered() wasn't called, for instance because the scene was already the
  // current one.
  if (cover_) Destroy(&cover_->Owner());
  // A scene may lead on to the next one as soon as it is shown.
  *arrived = navigator->CurrentScene() == scene || navigator->PreviousScene() == scene;
}

Routine ProjectNavigator::GoToContent(Content next) {
  Ref<ProjectInfo> project = ProjectInfo::Instance();
  if (!SceneNavigator::Instance() || !project) {
    Log::Error("ProjectNavigator-> No SceneNavigator found!");
    NavigateToError(LoadError::UnknownError, "No SceneNavigator found.");
    co_return;
  }
  // Stays off until the module is loaded. If the move fails before that, GoToError() turns it on
  // again.
  MirelTouch::TouchDispatcher::SetTouchEnabled(false);
  FadeTransition::SetColor(next->FadeColor());
  WillNavigateToContent(next);
  // Gives whole percents, cut off and not rounded: a total of 0.5 becomes 50, and 0.999 becomes
  // 99. The delegate holds its own reference to the module.
  CreateLoadingSpinner(project->NavigateToContentLoadingSpinner(), [next] {
    return next ? static_cast<int>(next->LoadProgressReport().TotalProgress() * 100) : 0;
  });
  bool arrived = false;
  co_await NavigateTo(project->NavigateToContentScene(), project->NavigateToContentTransition(), &arrived);
  // m_ContentInfo is still the module being left, or one that failed to load earlier. It goes only
  // now, behind the scene in between, and before the new module is stored, because
  // ExitFromContent() unloads through this same field.
  if (m_ContentInfo)
    co_await ExitFromContent(m_ContentInfo);
  else
    co_await Resources::ReleaseUnused();

  m_ContentInfo = next;
  // Taken after ExitFromContent(), which clears it, and before the new module loads, so that
  // GoToError() can bring back the rotation from before the module.
  m_ScreenRotation = ScreenRotation::Current();
  ApplyContentSettings(*next);
  Routine load = StartRoutine(next->LoadContent(this));
  co_await load;
  m_ContentLoaderError = next->ContentLoaderError();
  // The module reports a failure by its error code. m_ContentInfo stays set, so the next move out
  // of the error scene still unloads what had been loaded.
  if (m_ContentLoaderError != LoadError::None) {
    NavigateToError(m_ContentLoaderError, next->ContentLoaderErrorMessage());
    co_return;
  }
  ScopedAssetMap::LoadAssetScope(next->SubmoduleName());
  // Remembers which scope was really loaded. A module that failed before this point leaves it
  // empty, and ExitFromContent() then unloads no scope.
  m_LoadedScope = next->SubmoduleName();
  MirelTouch::TouchDispatcher::SetTouchEnabled(true);
  co_await NavigateTo(next->MainScene(), project->NavigateToContentTransition(), &arrived);
  if (!arrived) {
    NavigateToError(LoadError::UnknownError,
                    "The main scene could not be shown: " + next->MainScene().ScenePath());
    co_return;
  }
  // Set before the event, so that listeners already see the state Content.
  m_State = State::Content;
  DidNavigateToContent(m_ContentInfo);
}

Ref<LoadingSpinner> ProjectNavigator::CreateLoadingSpinner(const Ref<SceneObject>& original,
                                                           Delegate<int()> updateProgress) {
  Ref<LoadingSpinner> spinner;
  if (original) {
    Ref<SceneObject> object = Instantiate(original);
    // Kept inactive while it is set up, which is why the search below has to include inactive
    // objects.
    object->SetActive(false);
    spinner = object->GetBelow<LoadingSpinner>(Inactive::kInclude);
    if (!spinner) Destroy(object.Get());
  }
  // Used when there is no template, or when the template has no LoadingSpinner in it.
  if (!spinner) spinner = LoadingSpinner::Create();
  if (!spinner) return nullptr;
  // Here it outlives the scenes that go.
  spinner->Owner().SetParent(&Owner());
  // Has to be asked before the next line, which moves the delegate away. Without a delegate there
  // is no progress text, as on the way to the menu.
  spinner->SetIsProgressTextEnabled(static_cast<bool>(updateProgress));
  spinner->UpdateProgressImpl = std::move(updateProgress);
  spinner->FollowMove();
  return spinner;
}

Routine ProjectNavigator::ExitFromContent(Content content) {
  WillExitFromContent(content);
  if (m_ContentInfo) co_await m_ContentInfo->UnloadContent(this);
  // Pushes all three defaults, whichever of them the module had replaced.
  ApplyDefaultSettings();
  if (m_LoadedScope) ScopedAssetMap::UnloadAssetScope(*m_LoadedScope);
  m_LoadedScope.reset();
  if (content) co_await UnloadScenesOf(content->SubmodulePath());
  // From here on GoToError() has no rotation to bring back.
  m_ScreenRotation.reset();
  DidExitFromContent(content);
}

// Every scene under the module's folder, also those that it loaded itself. A module without a folder has
// none.
static std::vector<Scene*> ScenesOf(const std::string& path) {
  std::vector<Scene*> scenes;
  if (path.empty()) return scenes;
  // The added slash keeps folders with a similar beginning apart: "Toys/Ball" takes "Toys/Ball/A"
  // and "Assets/Toys/Ball/A", but not "Toys/Ballroom/A".
  for (Scene* scene : Scenes::Loaded())
    if (scene->path.starts_with(path + "/") || scene->path.starts_with("Assets/" + path + "/"))
      scenes.push_back(scene);
  return scenes;
}

// The screen is covered, and shows a scene of the app next. The module's go later, one at a time.
void ProjectNavigator::OnScreenCovered(MirelNavigation::SceneController* next, SceneTransition*) {
  // The navigation's own transition hides the screen now, so the cover has done its work.
  if (cover_) Destroy(&cover_->Owner());
  if (!m_ContentInfo || !next) return;
  std::vector<Scene*> scenes = ScenesOf(m_ContentInfo->SubmodulePath());
  // A scene of the module itself comes next, as when its main scene is shown after loading, so
  // nothing is hidden.
  if (std::find(scenes.begin(), scenes.end(), next->Owner().GetScene()) != scenes.end()) return;
  // Only switches the root objects off; UnloadScenesOf() removes the scenes later. It walks a copy
  // of the roots, as switching an object off can run code that changes the list.
  for (Scene* scene : scenes)
    for (SceneObject* root : std::vector<SceneObject*>(scene->roots)) root->SetActive(false);
}

Routine ProjectNavigator::UnloadScenesOf(std::string path) {
  // ScenesOf() returns a list of its own, so the loop doesn't walk the engine's list of loaded
  // scenes while that shrinks.
  for (Scene* scene : ScenesOf(path)) {
    MirelCore::SceneReference reference = MirelCore::SceneMap::GetSceneReference(scene->path);
    Ref<SceneNavigator> navigator = SceneNavigator::Instance();
    if (!reference.Empty() && navigator) co_await navigator->UnloadScene(reference, true);
    auto unload = Scenes::UnloadAsync(scene);
    co_await unload;
  }
}

Routine ProjectNavigator::GoToProject() {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  Ref<ProjectInfo> project = ProjectInfo::Instance();
  // Returning with the state unchanged makes RunMove() go on to the error scene.
  if (!navigator || !project) co_return;
  // Kept because m_ContentInfo is cleared before DidNavigateToProject is raised, and listeners
  // still get the module that was left.
  Content left = m_ContentInfo;
  MirelTouch::TouchDispatcher::SetTouchEnabled(false);
  WillNavigateToProject(left);
  CreateLoadingSpinner(project->NavigateToProjectLoadingSpinner(), {});
  bool arrived = false;
  co_await NavigateTo(project->NavigateToProjectScene(), project->NavigateToProjectTransition(), &arrived);
  co_await ExitFromContent(left);
  MirelTouch::TouchDispatcher::SetTouchEnabled(true);
  // Overwrites the result of the first navigation: only whether the menu itself was shown decides
  // about success.
  co_await NavigateTo(project->MainScene(), project->NavigateToProjectTransition(), &arrived);
  FadeTransition::SetColor({0, 0, 0, 0});
  // Not earlier, since ExitFromContent() needs it, and before the check below, so that an error
  // from here on no longer names the module.
  m_ContentInfo = nullptr;
  if (!arrived) {
    NavigateToError(LoadError::UnknownError, "The menu could not be shown.");
    co_return;
  }
  m_State = State::Project;
  DidNavigateToProject(left);
}

Routine ProjectNavigator::GoToError(LoadError errorType, std::string errorMessage) {
  // The move that failed may have left touch off, and the error scene needs it.
  MirelTouch::TouchDispatcher::SetTouchEnabled(true);
  std::string kind = NameOf(errorType);
  WillNavigateToError(m_ContentInfo, kind, errorMessage);
  bool arrived = false;
  if (Ref<ProjectInfo> project = ProjectInfo::Instance())
    co_await NavigateTo(project->NavigateToErrorScene(), project->NavigateToErrorTransition(), &arrived);
  // Present only if a module was entered and not left since, so an error on the way to the menu,
  // after the module is gone, changes nothing here.
  if (m_ScreenRotation) m_ScreenRotation->Apply();
  m_ScreenRotation.reset();
  // Set even if the error scene couldn't be shown; otherwise the navigator would stay busy and no
  // further move would be possible.
  m_State = State::Error;
  DidNavigateToError(m_ContentInfo, kind, errorMessage);
}

void ProjectNavigator::OnQuit() {
  // Comes first, so that no move goes on working with the content that is released next.
  m_Coroutines.StopAllCoroutines();
  if (m_ContentInfo) m_ContentInfo->ReleaseContent();
}

}  // namespace VornaletApp
