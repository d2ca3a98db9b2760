/*
 * Lets a chain of points trail its root with a lag and draws the tube through them. Setup must run
 * first, while the points still hang in their resting pose, because it takes from that pose the
 * offsets that Tick pulls them back to. SetRootPosition moves the first point, and the others
 * catch up over the following frames.
 */
#include "modules/Greenvat/stations/growlight/LampCable.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Greenvat {

void LampCable::Fields(FieldVisitor& f) { f("cableDataCollection", cableDataCollection), f("tube", tube); }

void LampCable::Setup() {
  if (cableDataCollection.empty()) Log::Error("Cable data collection is empty, that won't work");
  for (size_t i = 1; i < cableDataCollection.size(); ++i)
    cableDataCollection[i].offset = cableDataCollection[i].transform->LocalPosition() -
                                    cableDataCollection[i - 1].transform->LocalPosition();
}

Vector3 LampCable::GetRootPosition() const { return cableDataCollection.front().transform->Position(); }
void LampCable::SetRootPosition(const Vector3& position) {
  cableDataCollection.front().transform->SetPosition(position);
}

void LampCable::Tick() {
  std::vector<Vector3> line;
  for (size_t i = 0; i < cableDataCollection.size(); ++i) {
    const CableData& point = cableDataCollection[i];
    const Vector3 place = point.transform->LocalPosition();
    // line.back() is the new place of the point before, not last frame's. With speed 5 and a frame
    // of 0.02 s a point covers a tenth of its way.
    if (i > 0)
      point.transform->SetLocalPosition(
          Lerp(place, line.back() + point.offset, Clamp01(point.speed * Time::DeltaTime())));
    line.push_back(point.transform->LocalPosition());
  }
  tube->SetLine(std::move(line));
}

}  // namespace Greenvat
