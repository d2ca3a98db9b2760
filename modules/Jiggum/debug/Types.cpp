/*
 * Registers the components of both debug headers with the engine's type system; TestTarget, which
 * only serves as a base, is not in the list.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/debug/QATools.h"
#include "modules/Jiggum/debug/TestObjects.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<DebugEnabler, QAToolEnabler, QADraggable, QAFillTools, QASimulatedDrop, QAOtherTools,
             QALocalisation, QALocalisationUITextProvider, TestRoot, TestButton, TestObject, TestPinch,
             bounceTest, MagicTest, VertGraphUpdater, BlendMeshTest, CharacterAnimationTest>();
}

}  // namespace Jiggum
