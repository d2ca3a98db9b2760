#include "app/menu/effects/EaseCurve.h"
#include "app/menu/effects/EnableOnScreen.h"
#include "app/menu/effects/Fader.h"
#include "app/menu/effects/ImageScaler.h"
#include "app/menu/effects/MeshAudioAnimator.h"
#include "app/menu/effects/PositionableAnimator.h"
#include "app/menu/effects/TouchAreaButton.h"
#include "app/menu/effects/VideoPlayerController.h"
#include "engine/core/Type.h"

using engine::Types;

TYPES {
  Types::Add<VornaletBundle::MeshAudioAnimator>("VornaletBundle.MeshAudioAnimator");
  Types::Add<VornaletBundle::EnableOnScreen>("VornaletBundle.EnableOnScreen");
  Types::Add<VornaletBundle::ImageScaler>("VornaletBundle.ImageScaler");
  Types::Add<VornaletBundle::EaseCurve>("VornaletBundle.EaseCurve");
  Types::Add<VornaletBundle::ImageFadeable>("VornaletBundle.ImageFadeable");
  Types::Add<VornaletBundle::Fader>("VornaletBundle.Fader");
  Types::Add<VornaletBundle::CurvePositionable>("VornaletBundle.CurvePositionable");
  Types::Add<VornaletBundle::PositionableAnimator>("VornaletBundle.PositionableAnimator");
  Types::Add<VornaletBundle::TouchAreaButton>("VornaletBundle.TouchAreaButton");
  Types::Add<VornaletBundle::VideoPlayerController>("VornaletBundle.VideoPlayerController");
}
