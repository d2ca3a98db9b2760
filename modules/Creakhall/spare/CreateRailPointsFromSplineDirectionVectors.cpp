/*
 * Makes a camera point under its own object for each direction on the spline, then has the rail
 * gather them.
 */
#include "modules/Creakhall/spare/CreateRailPointsFromSplineDirectionVectors.h"

using namespace engine;

namespace Creakhall {

void CreateRailPointsFromSplineDirectionVectors::OnCreate() {
  if (!spline) return;
  for (const Toolkit::DirectionVector& one : directionVectors->GetDirectionVectors()) {
    const Ref<SceneObject> object = SceneObject::Create("RailCameraPoint", &Owner());
    object->SetPosition(spline->GetPoint(one.time));
    object->SetRotation(Quaternion::LookRotation(one.direction));
    object->Add<RailCameraPoint>()->railTime = one.time;
  }
  // Comes after the loop, so that the new points already exist.
  if (const Ref<Rail> rail = GetAbove<Rail>()) rail->GatherCameraPoints();
}

}  // namespace Creakhall
