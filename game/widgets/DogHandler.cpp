#include "engine/motion/Animator.h"

// Stands beside an animator whose states move the dog about, and lets them choose his pose (see Dog/Figure):
//   <state name="Arrives"> <key of="Davi" at="0:-300 0 1:0 0"/> <event at="0" call="Pose(Runs)"/> <event at="1"
//   call="Pose(Sits)"/> </state>
class DogHandler : public Component {
public:
    void Pose(std::string name) { Davi->Play(name); }

private:
    Ref<Animator> Davi = InScene("Davi");
};
COMPONENT(DogHandler, Pose);
