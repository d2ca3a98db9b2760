#include "engine/core/Type.h"
#include "modules/Jiggum/debug/QATools.h"
#include "modules/Jiggum/debug/TestObjects.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<DebugEnabler>("Jiggum.DebugEnabler");
  Types::Add<QAToolEnabler>("Jiggum.QAToolEnabler");
  Types::Add<QADraggable>("Jiggum.QADraggable");
  Types::Add<QAFillTools>("Jiggum.QAFillTools");
  Types::Add<QASimulatedDrop>("Jiggum.QASimulatedDrop");
  Types::Add<QAOtherTools>("Jiggum.QAOtherTools");
  Types::Add<QALocalisation>("Jiggum.QALocalisation");
  Types::Add<QALocalisationUITextProvider>("Jiggum.QALocalisationUITextProvider");
  Types::Add<TestRoot>("Jiggum.TestRoot");
  Types::Add<TestButton>("Jiggum.TestButton");
  Types::Add<TestObject>("Jiggum.TestObject");
  Types::Add<TestPinch>("Jiggum.TestPinch");
  Types::Add<bounceTest>("Jiggum.bounceTest");
  Types::Add<MagicTest>("Jiggum.MagicTest");
  Types::Add<VertGraphUpdater>("Jiggum.VertGraphUpdater");
  Types::Add<CharacterAnimationTest>("Jiggum.CharacterAnimationTest");
}

}  // namespace Jiggum
