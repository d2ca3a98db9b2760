#pragma once
// The creature that the child carries through all rooms. Which element it is and what the stations did to it
// go along from scene to scene; this component gives it body, skin, face and voice there, and turns it into
// another element when one of its rules is fulfilled.
#include "modules/Periodo/blob/AB2DBlob.h"
#include "modules/Periodo/blob/BlobGasController.h"
#include "modules/Periodo/blob/BlobMesh.h"
#include "modules/Periodo/blob/BlobOutgrowth.h"
#include "toolkit/visit/Visit.h"

namespace Periodo {

class B2DBlob;
class B2DGasBlob;
class B2DIceBlob;
class B2DMeshBlob;
class BlobDrag;
class BlobFaceController;
class BlobSplatController;
class BlobVoice;

class BlobController : public Toolkit::SingleBehaviour<BlobController>, public Toolkit::B2DCollisionListener {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnStep() override { collsionReady_ = true; }
  void OnDestroy() override;

  static inline Toolkit::PerVisit<Ref<BlobDescription>>
      savedMainDescription;  // what the next scene's blob will be
  static inline Toolkit::PerVisit<std::shared_ptr<BlobStatusData>> savedStatusData;

  // --- Becoming another element
  void ExplodeEvo();  // mixed: by its rule, or into pieces
  bool GotEvolutionForCondition(BlobEvoCondition condition) const;
  bool ChangeBlobDescription(const std::string& symbol, bool animate);  // false: there is no such element
  bool Frezz();                                                         // false: it doesn't freeze
  void Unfrezz();

  // --- Out of sight, and back
  void Supend();
  void Resume(const Vector3& at, bool boom);

  // --- Its body. Without one these do nothing.
  void ApplyForce(Vector2 force);
  void AddForce(Vector2 force);
  Vector2 GetForce() const;
  float GetMass() const;
  void PushBlob(Vector2 normal, Vector2 velocity, Vector2 point);
  void RemoveStickConnectedTo(BodyHandle body);
  Vector2 Inside(Vector2 point) const;           // the nearest that lies in the room
  Vector2 ToBodies(const Vector3& world) const;  // where the flat world has it, though the room may turn
  void OnCollisionBegin(int thisIndex, int otherIndex, const Toolkit::B2DCollisionData& contact) override;

  using OnBlobCollision = engine::Event<float, const Vector2&, const Vector3&>;  // strength, way, place
  OnBlobCollision OnBlobHeavyCollision, OnBlobNormalCollision;
  engine::Event<const Ref<BlobDescription>&> OnBlobEvo;

  Ref<BlobDescription> MainDescription;
  BlobStatusData& StatusData() const { return *statusData_; }
  BlobGasController& Gas() const { return *blobGasController_; }
  BlobFaceController& Face() const;
  Vector3 Position() const { return Owner().Position(); }
  bool IsGas() const { return MainDescription->ShapeType == BlobShapeType::GAS; }
  Color SmokeColor, BlobColor;
  float ShadowWidth = 3;
  Ref<BlobSplatController> SplatController;
  bool EvoLock = false;

 private:
  // BlobController.cpp: what it is
  void LoadEvoDescriptions();
  void Evolve(const Ref<BlobDescription>& element, const BlobEvo& evo);
  void Become(const Ref<BlobDescription>& element);
  void EvaluateEvolution();
  void ShowEvolvingEffect(const std::string& path);
  void NudgeWhenIdle();
  engine::Routine Bounce(float seconds, float amount, bool isMerging);

  // BlobBuilding.cpp: what it is made of
  void RebuildBlob(bool buildMode);
  void DestoryBlob();
  void MakeOutgrowths();
  void MakeAttachedObjects();
  void MakeVoice();
  void BuildBody(bool buildMode);
  void BuildSoft(bool buildMode);
  void Use(AB2DBlob& body);
  void FollowBody();
  float FollowSoft();  // gives the angle of the face
  void ComeBackWhole();

  // BlobLooks.cpp: how it feels and looks, also on the way to another element
  void RebuildB2DMaterial();
  void RebuildB2DMaterial(const BlobDescription& next, float share);
  float ClampRestitution(float restitution) const;
  void RebuildShader();
  void RebuildShader(const BlobDescription& next, float share);
  void UpdateStatusDataTempEffect();
  void UpdateTintColor(const Color& color);
  void UpdateScale();
  engine::Material& Wear(const Ref<engine::Material>& material);

  // BlobContacts.cpp
  void Stick(int other, const Toolkit::B2DCollisionData& contact, float strength);
  void Land(const Toolkit::B2DCollisionData& contact, float strength);
  void PlayLanding(float strength, const Vector2& way, const Vector3& at);

  bool InheritState = true;
  int BlobMeshSubdivsions = 3;
  float MaxBounce = 10;
  engine::Rect Room{-5.6f, 0, 11.2f, 19};
  Ref<engine::SceneObject> DefaultVoice;
  Ref<engine::Material> BlobTexMat, BlobTex2TexMat, BlobTex2ColorMat;

  std::shared_ptr<BlobStatusData> statusData_;
  std::vector<BlobEvoController> evoControllers_;
  std::vector<Ref<BlobDescription>> evoDescriptions_;

  Ref<engine::MeshRenderer> rend_;
  Ref<B2DBlob> b2Blob_;
  Ref<B2DMeshBlob> b2MeshBlob_;
  Ref<B2DGasBlob> b2GasBlob_;
  Ref<B2DIceBlob> b2IceBlob_;
  Ref<AB2DBlob> currentB2Blob_;
  Ref<BlobDrag> blobDrag_;
  Ref<BlobFaceController> face_;
  std::unique_ptr<BlobMesh> blobMesh_;
  std::unique_ptr<BlobGasController> blobGasController_;
  std::vector<Ref<BlobOutgrowth>> outgrowths_;
  std::vector<Ref<engine::SceneObject>> attachedObject_;
  Ref<BlobVoice> voice_;
  Ref<engine::SceneObject> lastLoadedVoice_, evolveEffect_;
  std::vector<Vector2> pathPoses_;

  Vector3 parentPosition_, spawnPoint_;
  float spawnAngle_ = 0;
  float animationScale_ = 1, evoScale_ = 0, lastEvoP_ = 0;
  float idleTimer_ = 0, stickySoundCooldown_ = 0, collsionWait_ = 0;
  int bounceHits_ = 0;
  std::string lastElement_ = "H";  // with which a new child begins
  bool isMerging_ = false, collsionReady_ = true;
};

}  // namespace Periodo
