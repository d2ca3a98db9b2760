/*
 * Writes the state of the running app as text: first a line of counts, then each scene with its
 * tree of objects, last the draws as Graphics tells them. WorldText goes through the scenes and
 * Write goes down from each root, adding to one string that is passed along by reference.
 */
#include "engine/player/WorldText.h"

#include "engine/content/Bundle.h"
#include "engine/core/Fields.h"
#include "engine/core/Text.h"
#include "engine/render/Graphics.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scenes.h"

namespace engine {

// What somebody can read there.
static std::string ShownText(const Component& component) {
  // Looks through a component's fields for a string called m_Text. The type is compared by
  // address, before the place is read as a string, so a field of another type with that name is
  // passed over.
  struct Finder : FieldVisitor {
    void Visit(const char* name, void* place, const FieldType& type) override {
      if (&type == &detail::FieldTypeOf<std::string>() && std::string_view(name) == "m_Text")
        text = " \"" + Replace(*static_cast<std::string*>(place), "\n", " ") + "\"";
    }
    std::string text;
  } finder;
  // Fields takes a component that may be changed; the finder only reads, so the cast changes
  // nothing.
  const_cast<Component&>(component).Fields(finder);
  return finder.text;
}

// "  Door (off) at 1.50,0.00,3.00 layer UI: SpriteRenderer, DoorOpener (off)"
static void Write(const SceneObject& object, int depth, std::string& text) {
  Vector3 place = object.Position();
  text += std::string(depth * 2, ' ') + object.Name() + (object.ActiveSelf() ? "" : " (off)");
  text += Format(" at {0:F2},{1:F2},{2:F2}", place.x, place.y, place.z);
  if (object.Layer() != 0) text += " layer " + Layers::Name(object.Layer());
  // The first component follows a colon and the later ones a comma; an object without components
  // gets neither.
  const char* before = ": ";
  for (const Component* component : object.Components()) {
    text += before + ClassName(typeid(*component)) + (component->Enabled() ? "" : " (off)") +
            ShownText(*component);
    before = ", ";
  }
  text += '\n';
  for (const SceneObject* child : object.Children()) Write(*child, depth + 1, text);
}

// What must not grow while the same is played again and again.
static std::string Counts() {
  return Format("count objects {0}, watches {1}, textures {2}, meshes {3}, bundles {4}\n", LiveObjectCount(),
                LiveWatchCount(), Texture::Count(), Mesh::Count(), Bundle::OpenCount());
}

std::string WorldText() {
  std::string text = Counts();
  std::vector<Scene*> scenes = Scenes::Loaded();
  // Objects that outlive their scene are listed too, after the loaded scenes.
  scenes.push_back(Scenes::Persistent());
  for (const Scene* scene : scenes) {
    text += "scene " + scene->name + (scene == Scenes::Active() ? " (active)\n" : "\n");
    for (const SceneObject* root : scene->roots) Write(*root, 1, text);
  }
  return text + "draws\n" + Graphics::DrawsToText();
}

}  // namespace engine
