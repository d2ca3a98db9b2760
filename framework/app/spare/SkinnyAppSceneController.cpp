/*
 * Builds a minimal playable scene in code: a camera, a canvas, a title and a home button. Each
 * part is looked up first and made only if the scene has none, but its settings are applied either
 * way. Reset does this while the scene is created; the button gets its handler later, when the
 * scene has come in, and a click then asks the project navigator to go back.
 */
#include "framework/app/spare/SkinnyAppSceneController.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Image.h"
#include "engine/ui/Raycaster.h"
#include "engine/ui/Shadow.h"
#include "engine/ui/Text.h"
#include "framework/app/ways/ProjectNavigator.h"

using namespace engine;

namespace VornaletApp {

template <class T>
static Ref<T> FindOrMake(SceneObject& parent, const char* name) {
  // Matches by type at any depth, inactive objects included; the name is used only for a new
  // object. A scene that brings its own part therefore keeps it, whatever it is called.
  if (Ref<T> found = parent.GetBelow<T>(Inactive::kInclude)) return found;
  return SceneObject::Create(name, &parent)->Add<T>();
}

static void MakeCamera(SceneObject& scene) {
  Ref<Camera> camera = FindOrMake<Camera>(scene, "Camera");
  camera->Owner().SetLocalPosition({0, 0, -10});
  camera->backgroundColor = Color32{100, 175, 225};
  camera->clearMode = ClearMode::kColor;
  camera->orthographic = true;
  camera->orthographicSize = 3.2f;
  // Clears bits 1 and 2, so layers 1 and 2 are not drawn and the others are.
  camera->cullingMask = ~0b110u;
}

static SceneObject& MakeCanvas(SceneObject& scene) {
  Ref<Canvas> canvas = FindOrMake<Canvas>(scene, "Canvas");
  canvas->SetRenderMode(CanvasMode::kOverlay);
  Ref<CanvasScaler> scaler = canvas->Owner().GetOrAdd<CanvasScaler>();
  scaler->SetMode(ScaleMode::kScaleWithScreenSize);
  scaler->SetReferenceResolution({800, 600});
  scaler->SetMatchWidthOrHeight(1);
  canvas->Owner().GetOrAdd<CanvasRaycaster>();
  return canvas->Owner();
}

static void MakeLabel(SceneObject& canvas, const std::string& text) {
  Ref<Text> label = FindOrMake<Text>(canvas, "Text");
  // As wide as the scaler's reference resolution of 800 by 600.
  RectTransform::OfOrAdd(label->Owner()).SetSizeDelta({800, 100});
  label->SetFontSize(50);
  label->SetAlignment(TextAnchor::kMiddleCenter);
  label->SetText(text);
  Ref<Shadow> shadow = label->Owner().GetOrAdd<Shadow>();
  shadow->SetEffectDistance({2, -2});
  shadow->SetEffectColor({0, 0, 0, 0.5f});
}

static void MakeHomeButton(SceneObject& canvas) {
  Ref<Button> button = FindOrMake<Button>(canvas, "Button");
  button->Owner().GetOrAdd<Image>();
  RectTransform& place = RectTransform::OfOrAdd(button->Owner());
  place.SetAnchors({0, 1}, {0, 1});
  place.SetSizeDelta({50, 50});
  // Measured from the top left corner: with its pivot in the middle, a button of 50 leaves a
  // margin of 5.
  place.SetAnchoredPosition({30, -30});
  Ref<Text> label = FindOrMake<Text>(button->Owner(), "Text");
  RectTransform::OfOrAdd(label->Owner()).Fill();
  label->SetAlignment(TextAnchor::kMiddleCenter);
  label->SetBestFit(true);
  label->SetText("Home");
  label->SetColor({0, 0, 0, 1});
}

void SkinnyAppSceneController::Reset(const Type& type) {
  std::string toy = MirelCore::SubmoduleMap::GetSubmoduleName(type);
  Owner().SetName("SkinnySceneController " + toy);
  Owner().SetPosition({});
  MakeCamera(Owner());
  SceneObject& canvas = MakeCanvas(Owner());
  // The title must come before the button. The lookup goes by type, so with the button made first
  // it would find the "Home" text and turn that into the title.
  MakeLabel(canvas, toy + " (skinny)");
  MakeHomeButton(canvas);
  // Called by its qualified name, because a derived OnCreate calls Reset and a virtual call would
  // come straight back here.
  SceneController::OnCreate();
}

void SkinnyAppSceneController::OnSceneDidTransitionIn(MirelNavigation::SceneController* controller,
                                                      MirelNavigation::SceneTransition*) {
  // Inactive buttons are not considered here, unlike in FindOrMake.
  if (Ref<Button> button = controller->GetBelow<Button>())
    button->OnClick.Add(this, &SkinnyAppSceneController::OnHomeButtonClick);
  else
    Log::Warning(Format("{0} has no button to go home", controller->OwnerName()), controller);
}

void SkinnyAppSceneController::OnHomeButtonClick() {
  Log::Info(OwnerName() + " navigating to project");
  // Without a navigator the click is only logged, and a refused navigation is not retried.
  if (Ref<ProjectNavigator> navigator = ProjectNavigator::Instance()) navigator->TryNavigateToProject();
}

}  // namespace VornaletApp
