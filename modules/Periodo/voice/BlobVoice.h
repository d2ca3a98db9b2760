#pragma once
// Sings the name of an element.
#include "modules/Periodo/elements/Elements.h"

namespace engine {
class AudioClip;
}
namespace MirelAudio {
class AudioPlayer;
}

namespace Periodo {

class BlobVoice {
 public:
  ~BlobVoice() { Stop(); }
  void SetSymbol(const BlobDescription& element);
  float SayName();     // gives the seconds that it takes
  void SayMiniName();  // high and softly
  void Stop();

 private:
  float Play(float pitch, float volume);
  engine::Ref<engine::AudioClip> symbolClip_;
  engine::Ref<MirelAudio::AudioPlayer> last_;
  float mainPitch_ = 1;
};

}  // namespace Periodo
