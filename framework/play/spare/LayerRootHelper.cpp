/*
 * Switches layer registration off when its own scene goes out and on again, with one refresh of
 * its root layers, when the scene comes in. The switch is a single static flag of Layer, not one
 * for each helper, so whoever turns it off does so for the other scenes' layers too.
 */
#include "framework/play/spare/LayerRootHelper.h"

#include "engine/core/Fields.h"
#include "framework/base/scenes/Layer.h"
#include "framework/play/navigation/SceneController.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;
using MirelCore::Layer;

namespace MirelNavigation {

void LayerRootHelper::Fields(FieldVisitor& f) { f("m_RootLayers", m_RootLayers); }

const Ref<SceneController>& LayerRootHelper::SceneController() {
  if (!m_SceneController) m_SceneController = GetAbove<MirelNavigation::SceneController>(Inactive::kInclude);
  return m_SceneController;
}

void LayerRootHelper::OnCreate() {
  Register();
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  // Created in the middle of a transition: the flag is set at once, and this scene's own coming-in
  // event lifts it.
  if (navigator && navigator->IsBusy()) DisableCascadingUpdates();
}

void LayerRootHelper::Register() {
  Deregister();
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  if (!navigator) return;
  heard_.To(navigator->OnSceneWillTransitionOut, this, &LayerRootHelper::OnSceneWillTransitionOut);
  heard_.To(navigator->OnSceneWillTransitionIn, this, &LayerRootHelper::OnSceneWillTransitionIn);
}

void LayerRootHelper::Deregister() { heard_.End(); }

void LayerRootHelper::OnSceneWillTransitionOut(MirelNavigation::SceneController* sceneController,
                                               SceneTransition*) {
  // The event names the scene it concerns, and other scenes are ignored. The null check keeps a
  // helper without a controller from matching a null one.
  if (sceneController && SceneController() == sceneController) DisableCascadingUpdates();
}
void LayerRootHelper::OnSceneWillTransitionIn(MirelNavigation::SceneController* sceneController,
                                              SceneTransition*) {
  if (sceneController && SceneController() == sceneController) EnableCascadingUpdates();
}

void LayerRootHelper::DisableCascadingUpdates() { Layer::IsLayerRegistrationDisabled = true; }
void LayerRootHelper::EnableCascadingUpdates() {
  // Turns registration on and yields the old value in one step; the refresh follows just when it
  // had been off.
  if (!std::exchange(Layer::IsLayerRegistrationDisabled, false)) return;
  for (const Ref<Layer>& root : m_RootLayers)
    if (root) Layer::RefreshTree(*root);
}

// Static, so there are no root layers to refresh: these two just move the shared flag.
void LayerRootHelper::OnProjectNavigatorWillActivateContent() { Layer::IsLayerRegistrationDisabled = true; }
void LayerRootHelper::OnProjectNavigatorDidDeactivateContent() { Layer::IsLayerRegistrationDisabled = false; }

}  // namespace MirelNavigation
