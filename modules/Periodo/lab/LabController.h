#pragma once
// The laboratory: a blob to drag, throw and squeeze, the station that changes it, and the chart of what was
// found.
#include <map>
#include <memory>
#include <optional>

#include "engine/scene/Component.h"
#include "modules/Periodo/blob/AB2DBlob.h"
#include "modules/Periodo/blob/BlobEffects.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/blob/BlobIceBlock.h"
#include "modules/Periodo/blob/MiniBlobController.h"
#include "modules/Periodo/elements/EvolutionTracker.h"
#include "modules/Periodo/lab/PulldownChart.h"
#include "modules/Periodo/lab/Stations.h"
#include "modules/Periodo/toys/ToyBox.h"
#include "modules/Periodo/voice/BlobVoice.h"

namespace engine {
class AudioClip;
class Camera;
class MeshRenderer;
class TextMesh;
struct Touch;
}  // namespace engine
namespace Toolkit {
class B2DWorld;
}

namespace Periodo {

void GoHome();
bool GoToScene(const std::string& scene);  // of the module. False while another one is being opened
// Where a point of the screen lies in the scene.
Vector2 WorldAt(const engine::Camera& camera, Vector2 screen);
void PlaySound(const std::vector<engine::Ref<engine::AudioClip>>& sounds, LabSound sound, float pitch = 1,
               float volume = 1);

class LabController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnStep() override;
  void OnFrame() override;

  // --- Buttons
  void OnBackButton() { GoHome(); }
  void UseStation(const std::string& name);  // puts it away when it stands there already

  static inline bool ComesFromTable = false;  // the chart is still down then
  static inline std::string NextStation;      // that stands there when the laboratory is entered next

 private:
  enum class Hold { kNothing, kBlob, kStation, kChart, kToy, kToyBox };
  void BuildRoom();
  void TakeElement(const BlobDescription& description);
  void MakeBody(const BlobDescription& description);
  void MakeBody(const BlobDescription& description, Vector2 at);
  void Freeze();
  void Crack(float damage);
  void Thaw();
  void Explode();
  void RunMiniBlobs();

  // --- Fingers
  void FollowFingers();
  Hold Press(int finger, Vector2 at);
  Hold PressBlob(Vector2 at);
  bool PressStation(Vector2 at, bool isBehind);
  void Move(int finger, Hold hold, Vector2 to);
  void Release(int finger, Hold hold, Vector2 at);
  void ReleaseBlob();
  bool IsFree(Hold hold) const;

  void RunStation();
  void RunToys();
  bool IsMagnet() const;
  void EvaluateEvolution();
  void Evolve(const BlobDescription& description);
  void Land();
  void SayMyName() { face_.Name(voice_.SayName()); }
  void Nudge();
  void HintTools();
  void DropOnTool(Vector2 at);  // the blob: its station comes
  void Paint();
  void PaintBlob(Painter painter);  // with what is behind it
  void PaintSign(Painter& painter);
  engine::Ref<engine::MeshRenderer> NewMesh(const std::string& name, float z);

  engine::Ref<engine::Camera> m_Camera;
  engine::Ref<Toolkit::B2DWorld> m_World;
  engine::Ref<engine::SceneObject> m_MeshTemplate;
  engine::Ref<ElementList> m_Elements;
  engine::Ref<engine::TextMesh> m_Symbol;
  std::vector<engine::Ref<engine::AudioClip>> m_Sounds;
  std::vector<engine::Ref<engine::SceneObject>> m_Tools;

  std::optional<EvolutionTracker> tracker_;
  BlobDescription element_;
  BlobStatusData status_;
  BlobEvoController evolution_;
  std::unique_ptr<AB2DBlob> blob_;                 // out of sight while it has burst
  std::unique_ptr<MiniBlobController> miniBlobs_;  // what is left of it then
  BlobFaceController face_;
  BlobVoice voice_;
  BlobIceBlock ice_;
  BlobEffects effects_;
  std::optional<ToyBox> toys_;
  std::unique_ptr<Station> station_;
  std::string stationName_;
  PulldownChart chart_;
  Puffs puffs_;
  Rect room_;
  Toolkit::BodyHandle walls_;
  std::map<int, Hold> fingers_;
  std::vector<Color> found_;
  engine::Ref<engine::MeshRenderer> behind_, before_;

  Color nextColor_;      // of the element that it is turning into
  float progress_ = 0;   // on the way to it
  float lock_ = 0;       // seconds until it can change again
  float bounce_ = 0;     // seconds left of the bounce after a change
  float nameTimer_ = 0;  // seconds until it says what it has become
  float idleTimer_ = 0, landTimer_ = 0, holdTimer_ = 0;
  float hintingTimer_ = 0;  // since the last tool was shaken
  size_t toolToHint_ = 0;
  bool isFirstVisit_ = false;  // all tools show themselves at once
  engine::Vector3 home_;       // of the camera
  float shake_ = 0;            // of the picture, after something heavy has fallen
  bool isMixed_ = false, isLeaving_ = false, isFrozen_ = false;
};

}  // namespace Periodo
