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

TYPES {
  Types::Add<Bone>("Critterdoc.Bone");
  Types::Add<Bubble>("Critterdoc.Bubble");
  Types::Add<BugTest>("Critterdoc.BugTest");
  Types::Add<Bug>("Critterdoc.Bug");
  Types::Add<Burken>("Critterdoc.Burken");
  Types::Add<CollisionSoundEvent>("Critterdoc.CollisionSoundEvent");
  Types::Add<Cotton>("Critterdoc.Cotton");
  Types::Add<CreamTube>("Critterdoc.CreamTube");
  Types::Add<DirtSpots>("Critterdoc.DirtSpots");
  Types::Add<DragDropObject>("Critterdoc.DragDropObject");
  Types::Add<Drop>("Critterdoc.Drop");
  Types::Add<EggPiece>("Critterdoc.EggPiece");
  Types::Add<Eye>("Critterdoc.Eye");
  Types::Add<Flask>("Critterdoc.Flask");
  Types::Add<FlaskNew>("Critterdoc.FlaskNew");
  Types::Add<FoodFly>("Critterdoc.FoodFly");
  Types::Add<FootAnimEvents>("Critterdoc.FootAnimEvents");
  Types::Add<FrogCream>("Critterdoc.FrogCream");
  Types::Add<FrogSpot>("Critterdoc.FrogSpot");
  Types::Add<GrabJoint>("Critterdoc.GrabJoint");
  Types::Add<JunkBetweenTeeth>("Critterdoc.JunkBetweenTeeth");
  Types::Add<LeguanFly>("Critterdoc.LeguanFly");
  Types::Add<PushAway2D>("Critterdoc.PushAway2D");
  Types::Add<ScrubObject>("Critterdoc.ScrubObject");
  Types::Add<ScrubObject_LegacyAnimations>("Critterdoc.ScrubObject_LegacyAnimations");
  Types::Add<ScrubObject_SpriteAnim>("Critterdoc.ScrubObject_SpriteAnim");
  Types::Add<Snailworm>("Critterdoc.Snailworm");
  Types::Add<ToothPasteButton>("Critterdoc.ToothPasteButton");
  Types::Add<Toothbrush>("Critterdoc.Toothbrush");
  Types::Add<TurtleFoot>("Critterdoc.TurtleFoot");
  Types::Add<Wound>("Critterdoc.Wound");
}

}  // namespace Critterdoc
