/*
 * Builds an animation clip for each mood once its book has loaded, with one track for each shape
 * line.
 */
#include "modules/Critterdoc/faces/Moods.h"

using namespace engine;

namespace Critterdoc {

void Moods::OnLoaded() {
  for (Mood& mood : moods) {
    mood.clip = new AnimationClip(mood.name, {}, {}, ClipWrap::kClampForever);
    for (const std::string& shape : mood.shapes) mood.clip->AddTrack(". blend." + shape);
    // A length of 0 leaves the clip's length alone.
    if (mood.length > 0) mood.clip->SetLength(mood.length);
  }
}

}  // namespace Critterdoc
