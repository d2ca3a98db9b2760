/*
 * Pushes and slows the bodies that touch its object's marked colliders. While enabled it is listed
 * with the physics world; BeforeStep gathers the bodies from the solver's contacts, and Push then
 * applies force and drag to each.
 */
#include "engine/physics2d/AreaEffector2D.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/physics2d/PhysicsWorld2D.h"

namespace engine {

void AreaEffector2D::Fields(FieldVisitor& f) {
  f("m_ForceAngle", forceAngle);
  f("m_UseGlobalAngle", useGlobalAngle);
  f("m_ForceMagnitude", forceMagnitude);
  f("m_ForceVariation", forceVariation);
  f("m_Drag", drag);
  f("m_AngularDrag", angularDrag);
  f("m_ColliderMask", colliderMask);
}

void AreaEffector2D::OnEnable() { PhysicsWorld2D::Get().Add(*this); }
void AreaEffector2D::OnDisable() { PhysicsWorld2D::Get().Remove(*this); }

void AreaEffector2D::BeforeStep(float seconds) {
  std::vector<b2Body*> pushed;  // each once, however many shapes touch
  for (const Ref<Collider2D>& area : Owner().GetAll<Collider2D>()) {
    b2Body* solver = area->Solver();
    if (!area->UsedByEffector() || !solver) continue;
    for (b2ContactEdge* edge = solver->GetContactList(); edge; edge = edge->next) {
      b2Fixture *a = edge->contact->GetFixtureA(), *b = edge->contact->GetFixtureB();
      b2Fixture *own = a->GetBody() == solver ? a : b, *other = own == a ? b : a;
      auto* collider = reinterpret_cast<Collider2D*>(other->GetUserData().pointer);
      // The contact list belongs to the whole body, which may carry other colliders' shapes, so
      // the own fixture must point back to this area. A layer is one bit of the mask: layer 3 asks
      // for bit 3.
      bool concerned = edge->contact->IsTouching() &&
                       own->GetUserData().pointer == reinterpret_cast<uintptr_t>(area.Get()) &&
                       colliderMask >> collider->Owner().Layer() & 1;
      if (concerned && std::find(pushed.begin(), pushed.end(), edge->other) == pushed.end())
        pushed.push_back(edge->other);
    }
  }
  std::reverse(pushed.begin(), pushed.end());  // the solver lists the newest first
  for (b2Body* body : pushed) Push(*body, seconds);
}

void AreaEffector2D::Push(b2Body& body, float seconds) {
  float angle = forceAngle * kDegToRad + (useGlobalAngle ? 0 : FlatAngle(Owner().Rotation()));
  float force = forceMagnitude + forceVariation * random_.Value();
  // An infinite or undefined value would spoil the body's motion, so such a push is left out.
  if (std::isfinite(angle + force))
    body.ApplyForceToCenter({std::cos(angle) * force, std::sin(angle) * force}, true);
  // Dividing slows but never reverses: drag 2 over 0.5 seconds halves the speed.
  if (drag > 0) body.SetLinearVelocity(1 / (1 + drag * seconds) * body.GetLinearVelocity());
  if (angularDrag > 0) body.SetAngularVelocity(body.GetAngularVelocity() / (1 + angularDrag * seconds));
}

}  // namespace engine
