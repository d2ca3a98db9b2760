#include "engine/core/Type.h"
#include "modules/Creakhall/laboratory/Balloons.h"
#include "modules/Creakhall/laboratory/Flask.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/LabEffects.h"
#include "modules/Creakhall/laboratory/LabFluids.h"
#include "modules/Creakhall/laboratory/LabMixingController.h"
#include "modules/Creakhall/laboratory/LabMonster.h"
#include "modules/Creakhall/laboratory/LabMonsterSound.h"
#include "modules/Creakhall/laboratory/LabSkin.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "modules/Creakhall/laboratory/LiquidContainer.h"
#include "modules/Creakhall/laboratory/MixPanel.h"
#include "modules/Creakhall/laboratory/MixingButton.h"
#include "modules/Creakhall/laboratory/TubeRigs.h"
#include "modules/Creakhall/laboratory/Tubes.h"
#include "modules/Creakhall/laboratory/Vials.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<LabFluidData>("Creakhall.LabFluidData");
  Types::Add<LabFluidSpecialMixData>("Creakhall.LabFluidSpecialMixData");
  Types::Add<LabFluidDataHub>("Creakhall.LabFluidDataHub");
  Types::Add<LabAudioHub>("Creakhall.LabAudioHub");
  Types::Add<LabMonsterColorSetController>("Creakhall.LabMonsterColorSetController");
  Types::Add<LiquidBall>("Creakhall.LiquidBall");
  Types::Add<Flask>("Creakhall.Flask");
  Types::Add<MixingFlask>("Creakhall.MixingFlask");
  Types::Add<FlaskGrabber>("Creakhall.FlaskGrabber");
  Types::Add<VialManager>("Creakhall.VialManager");
  Types::Add<LabIngredient>("Creakhall.LabIngredient");
  Types::Add<Vial>("Creakhall.Vial");
  Types::Add<LabIngredientContainer>("Creakhall.LabIngredientContainer");
  Types::Add<VialSpawner>("Creakhall.VialSpawner");
  Types::Add<MixPanel>("Creakhall.MixPanel");
  Types::Add<MixingButton>("Creakhall.MixingButton");
  Types::Add<ParticleEffectGroup>("Creakhall.ParticleEffectGroup");
  Types::Add<LabFlaskReactionController>("Creakhall.LabFlaskReactionController");
  Types::Add<LabLightingController>("Creakhall.LabLightingController");
  Types::Add<Flash>("Creakhall.Flash");
  Types::Add<ShootableLiquidObject>("Creakhall.ShootableLiquidObject");
  Types::Add<ShootablePool>("Creakhall.ShootablePool");
  Types::Add<LiquidTubeConnector>("Creakhall.LiquidTubeConnector");
  Types::Add<StretchableTube>("Creakhall.StretchableTube");
  Types::Add<SuctionTube>("Creakhall.SuctionTube");
  Types::Add<TubeSupport>("Creakhall.TubeSupport");
  Types::Add<AppearLocations>("Creakhall.AppearLocations");
  Types::Add<SubStateMonitor>("Creakhall.SubStateMonitor");
  Types::Add<LabMonsterSound>("Creakhall.LabMonsterSound");
  Types::Add<LabMonsterAnimationEvents>("Creakhall.LabMonsterAnimationEvents");
  Types::Add<LabMonster>("Creakhall.LabMonster");
  Types::Add<MonsterFurCovering>("Creakhall.MonsterFurCovering");
  Types::Add<LabMixingController>("Creakhall.LabMixingController");
  Types::Add<Laboratory>("Creakhall.Laboratory");
}

}  // namespace Creakhall
