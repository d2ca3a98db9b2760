#include "app/treasurereveal/RevealStages.h"
#include "app/treasurereveal/SplineExplosionController.h"
#include "app/treasurereveal/TreasureChest.h"
#include "app/treasurereveal/TreasureRevealController.h"
#include "app/treasurereveal/TreasureSkinner.h"
#include "engine/core/Type.h"

using engine::Types;

TYPES {
  Types::Add<VornaletBundle::TreasureReveal::IntroStateController>(
      "VornaletBundle.TreasureReveal.IntroStateController");
  Types::Add<VornaletBundle::TreasureReveal::WaitingForInputStateController>(
      "VornaletBundle.TreasureReveal.WaitingForInputStateController");
  Types::Add<VornaletBundle::TreasureReveal::LockBreakingStateController>(
      "VornaletBundle.TreasureReveal.LockBreakingStateController");
  Types::Add<VornaletBundle::TreasureReveal::ChestExplodingStateController>(
      "VornaletBundle.TreasureReveal.ChestExplodingStateController");
  Types::Add<VornaletBundle::TreasureReveal::ChestZoomingStateController>(
      "VornaletBundle.TreasureReveal.ChestZoomingStateController");
  Types::Add<VornaletBundle::TreasureReveal::SplineExplosionController>(
      "VornaletBundle.TreasureReveal.SplineExplosionController");
  Types::Add<VornaletBundle::TreasureReveal::TreasureChest>("VornaletBundle.TreasureReveal.TreasureChest");
  Types::Add<VornaletBundle::TreasureReveal::TreasureAnimator>(
      "VornaletBundle.TreasureReveal.TreasureAnimator");
  Types::Add<VornaletBundle::TreasureReveal::TreasureSkinner>(
      "VornaletBundle.TreasureReveal.TreasureSkinner");
  Types::Add<VornaletBundle::TreasureReveal::TreasureSkinning>(
      "VornaletBundle.TreasureReveal.TreasureSkinning");
  Types::Add<VornaletBundle::TreasureReveal::TreasureRevealController>(
      "VornaletBundle.TreasureReveal.TreasureRevealController");
  Types::Add<VornaletBundle::TreasureReveal::TreasureRevealSceneController>(
      "VornaletBundle.TreasureReveal.TreasureRevealSceneController");
}
