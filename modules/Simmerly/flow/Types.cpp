/*
 * Registers the flow's components with the engine: scene controllers, fade quad, music player,
 * audio hubs, plates, the menu scene, the menu button and the loading scene.
 */
#include "engine/core/Type.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/flow/FadeQuad.h"
#include "modules/Simmerly/flow/MusicPlayer.h"
#include "modules/Simmerly/flow/Scenes.h"
#include "modules/Simmerly/flow/StartMenuTest.h"

using engine::Types;

namespace Simmerly {

TYPES {
  Types::Add<ContentInfo, MainSceneController, IntroController, FadeQuad, MusicPlayer, SelectionAudioHub,
             GameAudioHub, CharacterSelectButton, StartMenuTest, MenuButton, Loading>();
}

}  // namespace Simmerly
