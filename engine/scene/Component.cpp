/*
 * Holds what a component needs of the world, routines and timers, mostly by passing calls on to
 * them with itself as the owner. SetEnabled stores the flag first, and turns to World only if the
 * component's state and its object's ask for it now.
 */
#include "engine/scene/Component.h"

#include "engine/core/Fields.h"
#include "engine/scene/Timers.h"
#include "engine/scene/World.h"

namespace engine {

Component::~Component() = default;

void Component::SetEnabled(bool enabled) {
  if (enabled_ == enabled || Destroyed()) return;
  enabled_ = enabled;
  // Before OnCreate, or on an inactive object, enabling changes only the flag. Disabling asks for
  // running_, so a component that was never started up isn't shut down.
  if (enabled && created_ && owner_->IsActive())
    World::EnableComponent(*this);
  else if (!enabled && running_)
    World::DisableComponent(*this);
}

bool Component::IsActiveAndEnabled() const { return enabled_ && !Destroyed() && owner_->IsActive(); }

Routine Component::StartRoutine(Routine routine, const std::string& name) {
  return Routines::Start(*this, std::move(routine), name);
}

void Component::StartRoutine(const char* operation, const Argument& argument) {
  if (!Call(*this, operation, argument))
    throw std::invalid_argument(GetType().name + std::string(" has no routine called \"") + operation +
                                "\".");
}

void Component::CallAfter(float seconds, Action action, const std::string& name, float repeat) {
  Timers::Add(*this, seconds, std::move(action), name, repeat);
}

void Component::CallAfter(float seconds, const std::string& operation, float repeat) {
  // The operation's name is the timer's name too, so CancelCalls with that name ends it.
  Timers::Add(*this, seconds, Action([this, operation] { Call(*this, operation); }), operation, repeat);
}

void Component::CancelCalls(const std::string& name) { Timers::Cancel(*this, name); }
bool Component::IsCallPending(const std::string& name) const { return Timers::IsPending(*this, name); }

}  // namespace engine
