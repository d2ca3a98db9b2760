/*
 * Lays a food out as a mesh of its own for a room. OnLoaded() calls Lay() when there is a food but
 * no mesh yet, then hands the stored degrees of cooking and boiling to the shader. Lay() copies
 * the food's lists, cuts, turns and shifts them, and gives the renderer the result with a
 * material.
 */
#include "toolkit/food/FoodRenderer.h"

#include "toolkit/food/MeshCutter.h"

using namespace engine;

namespace Toolkit {

void FoodRenderer::Cut::ReadText(std::string_view text) {
  Words words(text);
  way = words.Triple();
  reach = words.Number();
}

void FoodRenderer::Fields(FieldVisitor& f) {
  MeshRenderer::Fields(f);
  f("m_Food", m_Food), f("m_Turn", m_Turn), f("m_Cuts", m_Cuts), f("m_Cooking", m_Cooking);
  f("m_Cooked", m_Cooked), f("m_Boiled", m_Boiled), f("m_Floats", m_Floats);
}

void FoodRenderer::OnLoaded() {
  if (m_Food && !m_Mesh) Lay();
  SetCooked(m_Cooked);
  SetBoiled(m_Boiled);
}

// Copies share what was made for the first.
void FoodRenderer::Lay() {
  auto mesh = MakeAsset<Mesh>();
  MeshLists& lists = *mesh;
  lists = *m_Food;
  MeshCutter cutter;
  for (const Cut& cut : m_Cuts) {
    MeshLists off, kept;
    // Each cut works on what the earlier ones kept; one that returns false changes nothing.
    if (cutter.Cut(lists, cut.way, cut.reach, CutLook::OfFood(m_Food->Whole(), cut.way), off, kept))
      lists = std::move(kept);
  }
  // Turning comes after the cuts, because their ways are told, like Whole(), for the food as it
  // was before.
  Quaternion turn = Quaternion::Euler(m_Turn);
  for (Vector3& place : lists.positions) place = turn * place;
  for (Vector3& normal : lists.normals) normal = turn * normal;
  Bounds box = lists.BoundsOfPositions();
  Vector3 foot(box.center.x, m_Floats ? box.center.y : box.Min().y, box.center.z);
  for (Vector3& place : lists.positions) place -= foot;
  lists.triangles.resize(1);  // nobody cuts it any more
  mesh->RecalculateBounds();
  SetSharedMesh(mesh);
  SetSharedMaterial(m_Food->MakeMaterial(m_Cooking));
}

void FoodRenderer::SetCooked(float cooked) {
  m_Cooked = cooked;
  // Starting from the present block keeps what SetBoiled() has put there.
  PropertyBlock block = GetPropertyBlock();
  block.SetFloat("_Blend", cooked);
  SetPropertyBlock(block);
}

void FoodRenderer::SetBoiled(float boiled) {
  m_Boiled = boiled;
  PropertyBlock block = GetPropertyBlock();
  block.SetFloat("_ModColorBlend", boiled);
  SetPropertyBlock(block);
}

}  // namespace Toolkit
