/*
 * Runs the promotion's scene: its coming and going, its solo sounds and its web links. On the way
 * in, the controller hooks up the back button and tells the listeners below it. On the way out, it
 * gathers from them what is to be done later, and a static handler does that once the navigator
 * has reached the next scene. Clips go from a button's component to a player that can be shared,
 * so that a new one replaces the old. Links go through the store's facade.
 */
#include "framework/parents/promo/ProductPromoScene.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "framework/base/AnalyticsService.h"
#include "framework/parents/flows/StoreFacade.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "framework/play/navigation/SceneTransition.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;
using namespace MirelNavigation;
using MirelAnalytics::AnalyticsService;

namespace MirelProductPromo {

// --- The scene

void ProductPromoSceneController::Fields(FieldVisitor& f) {
  SceneController::Fields(f);
  f("m_Context", m_Context), f("m_BackButton", m_BackButton);
}

// The back key, unless a screen lies over the scene: that one goes first.
void ProductPromoSceneController::OnFrame() {
  if (!Input::KeyWentDown(Key::kEscape)) return;
  auto* facade = MirelStore::StoreServices::Get<MirelStore::StoreFacade>();
  if (!facade || facade->IsReady()) OnBackButtonClicked();
}

void ProductPromoSceneController::OnSceneWillTransitionIn(SceneController* controller, SceneTransition* t) {
  SceneController::OnSceneWillTransitionIn(controller, t);
  AnalyticsService::TimeEvent(ProductPromoAnalytics::Event_ProductPromoTimeSpent);
  m_BackButton->OnClick.Clear();
  m_BackButton->OnClick.Add(this, &ProductPromoSceneController::OnBackButtonClicked);
  // Inactive parts are told too. Each gets the controller first, so that it can already use it
  // when it hears of the transition.
  for (const auto& listener : GetAllBelow<IProductPromoSceneControllerListener>(Inactive::kInclude)) {
    listener->SetProductPromoBackButtonController(this);
    listener->OnSceneWillTransitionIn();
  }
}

void ProductPromoSceneController::OnSceneWillTransitionOut(SceneController* controller, SceneTransition* t) {
  SceneController::OnSceneWillTransitionOut(controller, t);
  // Whatever an earlier departure left behind is dropped, or it would be done along with this
  // one's actions.
  s_Afterwards.clear();
  for (const auto& listener : GetAllBelow<IProductPromoSceneControllerListener>(Inactive::kInclude)) {
    listener->OnSceneWillTransitionOut();
    if (Action action = listener->OnDidNavigateToNextScene()) s_Afterwards.push_back(action);
  }
  // Taken off first, so that leaving twice doesn't register the handler twice.
  SceneNavigator::Instance()->OnDidNavigateToScene.Remove(&DidNavigateAwayFromProductPromo);
  SceneNavigator::Instance()->OnDidNavigateToScene.Add(&DidNavigateAwayFromProductPromo);
}
void ProductPromoSceneController::DidNavigateAwayFromProductPromo(SceneController*) {
  SceneNavigator::Instance()->OnDidNavigateToScene.Remove(&DidNavigateAwayFromProductPromo);
  // The list is emptied before the first action runs, so an action may cause it to be filled anew
  // without disturbing this loop.
  for (const Action& action : std::exchange(s_Afterwards, {})) action();
}

void ProductPromoSceneController::DispatchBackButtonAction(bool fastTransition) {
  AnalyticsService::TrackEvent(ProductPromoAnalytics::Event_ProductPromoTimeSpent,
                               {{"Product Promo", m_Context}});
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  if (!navigator || !navigator->IsReady()) return;
  Ref<FadeTransition> out = FadeTransition::Create(), in = FadeTransition::Create();
  out->Direction = Directions::Out;
  // This only shortens: a fade of 0.5 seconds becomes 0.15, one of 0.1 stays.
  if (fastTransition)
    for (const auto& fade : {out, in}) fade->Duration = std::min(fade->Duration, 0.15f);
  // If the navigator refuses, nobody uses the two fades, so the objects that carry them are
  // destroyed here.
  if (navigator->TryNavigateToScene(navigator->PreviousScene(), out.Get(), in.Get(), nullptr, true, true))
    return;
  for (const auto& unused : {out, in}) Destroy(&unused->Owner());
}

// --- Sounds

void SoloAudioPlayerComponent::PlayAudioClip(const Ref<AudioClip>& audioClip) {
  // A player that has ended may play for somebody else by now.
  if (m_AudioPlayer && m_AudioPlayer->IsPlaying() && m_AudioPlayer->Source().Clip() == m_AudioClip) {
    // The same clip runs on instead of starting again. For another one, the old player fades out
    // over half a second while the new one already starts.
    if (m_AudioClip == audioClip) return;
    m_AudioPlayer->FadeVolume(-1, 0, 0.5f, [](MirelAudio::AudioPlayer* player) { player->Stop(true); });
  }
  m_AudioClip = audioClip;
  if (auto manager = MirelAudio::AudioManager::Instance()) m_AudioPlayer = manager->Play(audioClip);
}

void SoloAudioClipComponent::Fields(FieldVisitor& f) {
  f("m_Button", m_Button), f("m_AudioClip", m_AudioClip);
  f("m_SoloAudioPlayerComponent", m_SoloAudioPlayerComponent);
}
void SoloAudioClipComponent::OnEnable() {
  if (m_Button) heard_.To(m_Button->OnClick, this, &SoloAudioClipComponent::OnClick);
}
void SoloAudioClipComponent::OnDisable() { heard_.End(); }
void SoloAudioClipComponent::OnClick() {
  // If content set no player, the nearest one above is looked up at the first click and kept.
  // Buttons that find the same player silence each other.
  if (!m_SoloAudioPlayerComponent) m_SoloAudioPlayerComponent = Owner().GetAbove<SoloAudioPlayerComponent>();
  if (m_AudioClip && m_SoloAudioPlayerComponent) m_SoloAudioPlayerComponent->PlayAudioClip(m_AudioClip);
}

// --- Links

void ParentGateURLLinkComponent::Fields(FieldVisitor& f) {
  f("m_URL", m_URL), f("m_Context", m_Context), f("m_Button", m_Button);
}
void ParentGateURLLinkComponent::OnEnable() {
  // Clear drops the listeners of others as well, here and in OnDisable: the button must serve this
  // link alone.
  m_Button->OnClick.Clear();
  m_Button->OnClick.Add(this, &ParentGateURLLinkComponent::DispatchButton);
}
void ParentGateURLLinkComponent::OnDisable() { m_Button->OnClick.Clear(); }
void ParentGateURLLinkComponent::DispatchButton() {
  auto* facade = MirelStore::StoreServices::Get<MirelStore::StoreFacade>();
  if (facade && !m_URL.empty())
    facade->OpenAndGoToURL(m_Context, ProductPromoAnalytics::Event_ProductPromoResults, m_URL, {});
}

}  // namespace MirelProductPromo
