/*
 * Turns the written figure into bytes and the bytes back into a figure ready for use. Make builds
 * skeleton, measurements and mesh from the text, and OnLoaded reads them back in that same order.
 * MakeNow joins the two steps at run time.
 */
#include "toolkit/bodies/Body.h"

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"
#include "engine/scene/World.h"

namespace Toolkit {

using namespace engine;

void Body::Fields(FieldVisitor& f) {
  f("m_Bones", text_.bones), f("m_Sockets", text_.sockets), f("m_Parts", text_.parts);
  f("m_Shapes", text_.shapes), f("m_Colors", text_.colors);
  f("m_Cell", text_.cell), f("m_Error", text_.error), f("m_Longest", text_.longest);
  Premade::Fields(f);
}

std::string Body::Make() const {
  BodyBuild::Skeleton skeleton = text_.ReadSkeleton();
  BodyBuild::BodyText::Built built = text_.Build();
  ByteWriter made;
  skeleton.Write(made);
  made.Raw(MeasureBody(skeleton, built.mesh, built.mouth));
  built.mesh.Write(made);
  return std::move(made.bytes);
}

void Body::MakeNow() {
  m_Made = MakeAsset<TextAsset>(Make());
  OnLoaded();
}

void Body::OnLoaded() {
  // Without made bytes the figure stays unloaded, with no plan and no clips.
  if (!m_Made) return;
  ByteReader made(m_Made->Bytes());
  skeleton_.Read(made);
  BodySize size = made.Raw<BodySize>();
  MeshLists::Read(made);
  // The shelf is built on the plan, so the plan comes first.
  plan_ = std::make_unique<BodyPlan>(skeleton_, size);
  clips_ = std::make_unique<ClipShelf>(*plan_, *this);
  // From here on the text is empty, so Make can't be used on a loaded figure.
  text_ = {};
  Destroy(m_Made);  // content has it, should it be needed again
  m_Made = nullptr;
  Mesh::OnLoaded();
}

}  // namespace Toolkit
