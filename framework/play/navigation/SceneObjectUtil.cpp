/*
 * Ties objects made or looked up at run time to the object of the navigator's current controller,
 * so that they belong to the scene shown now. Each call asks the navigator afresh and keeps
 * nothing. Without a current controller, creation and search fall back to the root level with a
 * warning.
 */
#include "framework/play/navigation/SceneObjectUtil.h"

#include "engine/core/Log.h"
#include "framework/play/navigation/SceneController.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;

namespace MirelNavigation {

SceneObject* SceneObjectUtil::RootTransform() {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  Ref<SceneController> controller = navigator ? navigator->CurrentSceneController() : Ref<SceneController>();
  return controller ? &controller->Content() : nullptr;
}

SceneObject* SceneObjectUtil::GetRootTransform(const SceneObject* object) {
  if (!object) return nullptr;
  // Inactive ones count because the controller's object of a scene loaded ahead is switched off.
  Ref<SceneController> controller = object->GetAbove<SceneController>(Inactive::kInclude);
  return controller ? &controller->Owner() : nullptr;
}

SceneObject* SceneObjectUtil::ParentFor(const char* operation, const char* what, const std::string& name) {
  SceneObject* root = RootTransform();
  if (!root)
    Log::Warning(std::string("[SceneObjectUtil.") + operation + "] No SceneController found, " + what +
                 " \"" + name + "\" is made as a root object.");
  return root;
}

Ref<SceneObject> SceneObjectUtil::Instantiate(const Ref<SceneObject>& original, const Vector3& position,
                                              const Quaternion& rotation) {
  // The original must exist: it is dereferenced here, and its name is read for the warning.
  return InstantiateAt(&*original, position, rotation,
                       ParentFor("Instantiate", "the copy", original->Name()));
}

Ref<SceneObject> SceneObjectUtil::CreateGameObject(const std::string& name) {
  SceneObject* parent = ParentFor("Create", "the object", name);
  Ref<SceneObject> made = SceneObject::Create(name);
  // The object keeps its world pose when it is put below the parent, wherever that stands.
  if (parent) made->SetParent(parent, KeepPose::kWorld);
  return made;
}

Ref<SceneObject> SceneObjectUtil::Find(const std::string& name) {
  SceneObject* root = RootTransform();
  if (!root)
    Log::Warning("[SceneObjectUtil.Find] Finding \"" + name +
                 "\" among the root objects: no SceneController found.");
  // The root's name becomes the head of the path: with a root "Main", "Menu/Button" is searched as
  // "Main/Menu/Button".
  Ref<SceneObject> found = World::Find(root ? root->Name() + "/" + name : name);
  if (!found) Log::Warning("[SceneObjectUtil.Find] Could not find " + name + "!");
  return found;
}

}  // namespace MirelNavigation
