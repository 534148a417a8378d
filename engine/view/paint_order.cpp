#include "engine/view/paint_order.h"

#include <queue>

namespace engine {
namespace {

bool TouchOnScreen(const Layered& one, const Layered& other) {
  return one.Left.x <= other.Right.x && other.Left.x <= one.Right.x && one.Left.y <= other.Right.y &&
         other.Left.y <= one.Right.y;
}

// Whether each can hide the other. Where they lie apart, only the one on the eye's side can.
std::pair<bool, bool> CanHide(const Layered& one, const Layered& other, vec3 eye) {
  constexpr float overlap = 0.06f;  // is still apart
  bool canOne = true, canOther = true;
  for (int i = 0; i < 3; i++) {
    if (one.Low[i] >= other.High[i] - overlap) {
      if (eye[i] <= one.Low[i] + overlap) canOne = false;
      if (eye[i] >= other.High[i] - overlap) canOther = false;
    } else if (other.Low[i] >= one.High[i] - overlap) {
      if (eye[i] <= other.Low[i] + overlap) canOther = false;
      if (eye[i] >= one.High[i] - overlap) canOne = false;
    }
  }
  return {canOne, canOther};
}

class Sorter {
 public:
  Sorter(std::span<const Layered> all, std::span<const int> members, vec3 eye) : _all(all), _members(members) {
    for (int member : members) _distances.push_back(glm::distance(eye, all[member].Middle()));
    _hiders.resize(members.size());
    _waits.resize(members.size());
    FindHiders(eye);
  }

  // What waits for nobody, farthest first; in a ring of waiting ones the farthest.
  void Add(std::vector<int>& order) {
    auto isNearer = [this](int one, int other) { return _distances[one] < _distances[other]; };
    std::priority_queue<int, std::vector<int>, decltype(isNearer)> free(isNearer), waiting(isNearer);
    std::vector<char> isDone(_members.size());
    for (int i = 0; i < std::ssize(_members); i++) (_waits[i] == 0 ? free : waiting).push(i);
    while (!free.empty() || !waiting.empty()) {
      auto& source = free.empty() ? waiting : free;
      int next = source.top();
      source.pop();
      if (std::exchange(isDone[next], 1)) continue;
      order.push_back(_members[next]);
      for (int hider : _hiders[next])
        if (--_waits[hider] == 0 && !isDone[hider]) free.push(hider);
    }
  }

 private:
  void FindHiders(vec3 eye) {
    std::vector<int> byLeft(_members.size());
    std::iota(byLeft.begin(), byLeft.end(), 0);
    std::ranges::sort(byLeft, {}, [this](int i) { return _all[_members[i]].Left.x; });
    for (auto place = byLeft.begin(); place != byLeft.end(); place++)
      for (auto later = place + 1; later != byLeft.end(); later++) {
        if (_all[_members[*later]].Left.x > _all[_members[*place]].Right.x) break;
        auto [first, second] = std::minmax(*place, *later);
        Compare(first, second, eye);
      }
  }

  // Of two that lie in one plane, the second in the tree is in front.
  void Compare(int first, int second, vec3 eye) {
    auto &one = _all[_members[first]], &other = _all[_members[second]];
    if (!TouchOnScreen(one, other)) return;
    auto [canOne, canOther] = CanHide(one, other, eye);
    if (canOne && canOther) {
      canOne = _distances[first] < _distances[second];
      canOther = !canOne;
    }
    if (canOne) {
      _hiders[second].push_back(first);
      _waits[first]++;
    }
    if (canOther) {
      _hiders[first].push_back(second);
      _waits[second]++;
    }
  }

  std::span<const Layered> _all;
  std::span<const int> _members;
  std::vector<float> _distances;
  std::vector<std::vector<int>> _hiders;  // of each, who comes later
  std::vector<int> _waits;                // for how many each waits
};

}  // namespace

std::vector<int> PaintOrder(std::span<const Layered> all, vec3 eye) {
  std::vector<int> members(all.size()), order;
  std::iota(members.begin(), members.end(), 0);
  std::ranges::stable_sort(members, {}, [&](int i) { return all[i].Order; });
  for (auto first = members.begin(); first != members.end();) {
    auto end = std::find_if(first, members.end(), [&](int i) { return all[i].Order != all[*first].Order; });
    Sorter(all, {first, end}, eye).Add(order);
    first = end;
  }
  return order;
}

}  // namespace engine
