/*
 * Ties each object to a Life record that can outlast it, so references and watches can see that it
 * is gone. The record is deleted once the object has ended and neither watchers nor references
 * remain. Unused assets are queued and deleted together in Free. The counts here are changed
 * without a lock.
 */
#include "engine/core/Object.h"

#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/core/Unused.h"

namespace engine {

static int liveObjects = 0;
static int32_t nextId = 0;

Object::Object() : life_(new Life{this}), id_(++nextId) { ++liveObjects; }

// Clears the pointer first, so whoever still holds the record finds no object, then gives up the
// owner's own watch.
static void EndLife(Life* life) {
  life->object = nullptr;
  if (--life->watchers == 0 && life->references == 0) delete life;
}

Object::~Object() {
  --liveObjects;
  EndLife(life_);
}

// A delegate asks only whether there is somebody.
void Listening::Begin() {
  // The address only marks the record as alive and must never be used as an Object.
  if (!life_) life_ = new Life{reinterpret_cast<Object*>(this)};
}
void Listening::End() {
  // Clearing life_ makes a second End harmless and lets Begin start anew.
  if (life_) EndLife(std::exchange(life_, nullptr));
}

int LiveObjectCount() { return liveObjects; }

const Type& Object::GetType() const {
  if (type_) return *type_;
  static const Type unknown{&typeid(Object), nullptr, nullptr, 0, false};
  const Type* found = Types::Find(typeid(*this));
  return found ? *found : unknown;
}

void RefBase::Unused(Life* life) {
  if (life->object) {
    if (life->freeWhenUnused) UnusedAssets::Add(life);
  } else if (life->watchers == 0) {
    delete life;
  }
}

Watch& Watch::operator=(const Watch& o) {
  // Dropping first on self-assignment could delete the record that Take needs.
  if (life_ != o.life_) {
    Drop();
    life_ = o.life_;
    Take();
  }
  return *this;
}

void Watch::Drop() {
  if (!life_) return;
  --count_;
  if (--life_->watchers == 0 && !life_->object && life_->references == 0) delete life_;
}

void RefBase::ThrowMissing(const std::type_info& wanted, bool destroyed) {
  throw MissingReference(destroyed
                             ? "The " + ClassName(wanted) + " that is used here was destroyed."
                             : "A reference to a " + ClassName(wanted) + " that is used here was never set.");
}

void UnusedAssets::Add(Life* life) {
  // A watch keeps the record itself until the end of the frame.
  ++life->watchers;
  waiting.push_back(life);
}

void UnusedAssets::Free() {
  // Freeing one may leave others unused.
  while (!waiting.empty()) {
    // Destructors may call Add, which would upset a loop over waiting itself; newcomers wait for
    // the next round.
    std::vector<Life*> now;
    now.swap(waiting);
    // An asset that is referenced again since it was queued is spared.
    for (Life* life : now) {
      // Our watch goes last, so that the record outlives the asset.
      if (life->references == 0 && life->object) delete life->object;
      if (--life->watchers == 0 && !life->object && life->references == 0) delete life;
    }
  }
}

void ReportException(const Object* context) noexcept {
  std::string text;
  try {
    // Throws the current exception again to learn its type, so call this only from a catch block.
    throw;
  } catch (const std::exception& e) {
    text = ClassName(typeid(e)) + ": " + e.what();
  } catch (...) {
    text = "Something that is no exception was thrown.";
  }
  Log::Write(LogKind::kException, text, context);
}

}  // namespace engine
