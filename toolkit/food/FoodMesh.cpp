/*
 * Turns a food's text into bytes, and the bytes into a mesh that can be drawn. Make() parses a
 * copy of the text, builds the food and writes it out; OnLoaded() reads those bytes back and hands
 * them to Take(), which fills the mesh. MakeNow() runs both halves at once. Look() paints a
 * texture for a way of cooking when it is first wanted and keeps it until Take() brings new
 * colours.
 */
#include "toolkit/food/FoodMesh.h"

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"
#include "engine/render/Material.h"
#include "engine/scene/World.h"
#include "toolkit/food/MeshCheck.h"

using namespace engine;

namespace Toolkit {

void FoodMesh::Fields(FieldVisitor& f) {
  m_Text.Fields(f);
  Premade::Fields(f);
}

std::string FoodMesh::Make() const {
  ByteWriter out;
  FoodText text = m_Text;
  // Stored lines only hold their words.
  for (FoodPart& part : text.parts) part.ReadText(std::string(part.text));
  // ReadText() first empties the line, its text included, so it gets a copy of the words and not a
  // view of the member.
  for (FoodLayer& layer : text.inside) layer.ReadText(std::string(layer.text));
  FoodModel food = MakeFood(text);
  // Leaves and bones without an inside are never cut.
  bool isCut = !food.mesh.triangles[1].empty();
  // A count of 5 still passes, 6 is an error.
  if (isCut && CountBadCuts(food.mesh, food.whole, 10) > 5)
    throw std::runtime_error(
        "Cuts leave holes: parts of its inside touch or poke out. \"foods ... check\" counts them.");
  food.Write(out);
  return std::move(out.bytes);
}

void FoodMesh::MakeNow() {
  m_Made = MakeAsset<TextAsset>(Make());
  OnLoaded();
}

void FoodMesh::OnLoaded() {
  if (!m_Made) return;
  ByteReader in(m_Made->Bytes());
  FoodModel model;
  model.Read(in);
  Take(std::move(model));
  Destroy(m_Made);  // content has it, should it be needed again
  m_Made = nullptr;
}

void FoodMesh::Take(FoodModel model) {
  static_cast<MeshLists&>(*this) = std::move(model.mesh);
  colors_ = std::move(model.colors);
  whole_ = model.whole;
  boiled_ = model.boiled;
  outlines_ = std::move(model.outlines);
  // The kept textures were painted from the old colours.
  looks_ = {};
  RecalculateBounds();
  Changed();
}

const Ref<Texture>& FoodMesh::Look(Cooking cooking) const {
  Ref<Texture>& look = looks_[static_cast<size_t>(cooking)];
  if (!look) look = PaintFood(colors_, cooking);
  return look;
}

Ref<Material> FoodMesh::MakeMaterial(Cooking cooking) const {
  auto material = MakeAsset<Material>("Food");
  material->SetTexture("_MainTex", Look(Cooking::kRaw));
  material->SetTexture("_SecTex", Look(cooking));
  material->SetColor("_ModColor", BoiledColor());
  return material;
}

}  // namespace Toolkit
