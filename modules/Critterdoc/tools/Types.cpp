/*
 * Registers the component classes of this folder with the engine in one call. A header may bring
 * several: Toothbrush.h gives three of them, Snailworm.h two.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/tools/Bone.h"
#include "modules/Critterdoc/tools/Bubbles.h"
#include "modules/Critterdoc/tools/Bug.h"
#include "modules/Critterdoc/tools/Cotton.h"
#include "modules/Critterdoc/tools/Cream.h"
#include "modules/Critterdoc/tools/DragDropObject.h"
#include "modules/Critterdoc/tools/Drop.h"
#include "modules/Critterdoc/tools/Eye.h"
#include "modules/Critterdoc/tools/Flask.h"
#include "modules/Critterdoc/tools/FlaskNew.h"
#include "modules/Critterdoc/tools/Flies.h"
#include "modules/Critterdoc/tools/GrabJoint.h"
#include "modules/Critterdoc/tools/ScrubObject.h"
#include "modules/Critterdoc/tools/Snailworm.h"
#include "modules/Critterdoc/tools/Toothbrush.h"

using engine::Types;

namespace Critterdoc {

// A new component class needs its header above and its name in this list. SlidingTool is left out
// because it is only a base: its constructor is protected, so it cannot be created by itself.
TYPES {
  Types::Add<Bone, Bubble, BugTest, Bug, Burken, CollisionSoundEvent, Cotton, CreamTube, DirtSpots,
             DragDropObject, Drop, EggPiece, Eye, Flask, FlaskNew, FoodFly, FootAnimEvents, FrogCream,
             FrogSpot, GrabJoint, JunkBetweenTeeth, LeguanFly, PushAway2D, ScrubObject,
             ScrubObject_LegacyAnimations, ScrubObject_SpriteAnim, Snailworm, ToothPasteButton, Toothbrush,
             TurtleFoot, Wound>();
}

}  // namespace Critterdoc
