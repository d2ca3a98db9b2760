#include "engine/core/Type.h"
#include "framework/play/navigation/SceneController.h"
#include "modules/Greenvat/shell/GameManager.h"
#include "modules/Greenvat/shell/ParticleSystemHub.h"
#include "modules/Greenvat/sound/CharacterAudioHub.h"
#include "modules/Greenvat/sound/SceneAudioHub.h"

using engine::Types;

namespace Greenvat {

// What the app's navigator finds in each scene.
class MainSceneController : public MirelNavigation::SceneController {};

TYPES { Types::Add<MainSceneController, GameManager, ParticleSystemHub, SceneAudioHub, CharacterAudioHub>(); }

}  // namespace Greenvat
