/*
 * Registers the laboratory's components and assets with the engine's Types in a single call, so a
 * new class of that kind has to be added to the list.
 */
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

// Types::Add takes the classes themselves as template arguments, so their definitions have to come
// in through the headers above. PooledMixSymbol, which has no engine base, and shared bases such
// as LabThing and LiquidFillable are not in the list.
TYPES {
  Types::Add<VialSpiller, LaboratoryParticlesHub, LabFluidData, LabFluidSpecialMixData, LabFluidDataHub,
             MixingValues, LabAudioHub, LabMonsterColorSetController, LiquidBall, Flask, MixingFlask,
             FlaskGrabber, VialManager, LabIngredient, Vial, LabIngredientContainer, VialSpawner, MixPanel,
             MixingButton, ParticleEffectGroup, LabFlaskReactionController, LabLightingController, Flash,
             ShootableLiquidObject, ShootablePool, LiquidTubeConnector, StretchableTube, SuctionTube,
             TubeSupport, AppearLocations, SubStateMonitor, LabMonsterSound, LabMonsterAnimationEvents,
             LabMonster, MonsterFurCovering, LabMixingController, Laboratory>();
}

}  // namespace Creakhall
