/*
 * Registers the engine's types with one call for each area, such as rendering or audio, then
 * starts the GUI and ends with Types::AddFolders. No class of the app or of a module is named
 * here.
 */
#include "app/types/AddAllTypes.h"

#include "engine/animation/AddAnimationTypes.h"
#include "engine/audio/AddAudioTypes.h"
#include "engine/core/Type.h"
#include "engine/gui/Gui.h"
#include "engine/particles/AddParticleTypes.h"
#include "engine/physics2d/AddPhysics2DTypes.h"
#include "engine/physics3d/AddPhysics3DTypes.h"
#include "engine/render/AddRenderTypes.h"
#include "engine/text/AddTextTypes.h"
#include "engine/ui/AddUiTypes.h"
#include "engine/video/AddVideoTypes.h"

void AddAllTypes() {
  engine::AddRenderTypes();
  engine::AddAudioTypes();
  engine::AddVideoTypes();
  engine::AddTextTypes();
  engine::AddAnimationTypes();
  engine::AddParticleTypes();
  engine::AddPhysics2DTypes();
  engine::AddPhysics3DTypes();
  engine::AddUiTypes();
  engine::StartGui();
  engine::Types::AddFolders();
}
