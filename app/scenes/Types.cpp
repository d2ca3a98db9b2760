#include "app/scenes/BootstrapSceneController.h"
#include "app/scenes/OnboardingSceneController.h"
#include "app/scenes/TitleSceneController.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Type.h"

using engine::Types;

TYPES {
  Types::Add<VornaletBundle::BootstrapSceneController>("VornaletBundle.BootstrapSceneController");
  Types::Add<VornaletBundle::OnboardingSceneController>("VornaletBundle.OnboardingSceneController");
  Types::Add<VornaletBundle::TitleSceneController>("VornaletBundle.TitleSceneController");
}
