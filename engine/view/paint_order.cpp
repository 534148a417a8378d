#include "engine/view/paint_order.h"

#include "engine/view/lanes.h"

namespace engine {
namespace {

using namespace Lanes;

// Whether each can hide the other. If they are apart, only the one nearer to the eye can.
std::pair<bool, bool> CanHide(const Layered& one, const Layered& other, vec3 eye) {
  constexpr float overlap = 0.06f;  // this much overlap still counts as apart
  bool isOneBarred = false, isOtherBarred = false;
  for (int i = 0; i < 3; i++) {  // without branches, which the processor could not predict
    int isOneAbove = one.Low[i] >= other.High[i] - overlap;
    int isOtherAbove = !isOneAbove & (other.Low[i] >= one.High[i] - overlap);
    isOneBarred |= (isOneAbove & (eye[i] <= one.Low[i] + overlap)) | (isOtherAbove & (eye[i] >= one.High[i] - overlap));
    isOtherBarred |=
        (isOneAbove & (eye[i] >= other.High[i] - overlap)) | (isOtherAbove & (eye[i] <= other.Low[i] + overlap));
  }
  return {!isOneBarred, !isOtherBarred};
}

// Keeps its lists from call to call, since every frame has a hundred things to sort.
class Sorter {
 public:
  void Sort(std::span<const Layered> all, std::span<const int> members, vec3 eye, std::vector<int>& order) {
    _all = all;
    _entries.resize(std::max(_entries.size(), all.size()));
    _waiting.clear();
    for (int member : members) {
      auto& entry = _entries[member];
      entry.Distance = glm::distance(eye, all[member].Middle());
      entry.Hiders.clear();
      entry.Waits = 0;
      entry.IsFree = false;
    }
    FindHiders(members, eye);
    AddInOrder(members, order);
  }

 private:
  struct Entry {
    float Distance = 0;
    std::vector<int> Hiders;  // the things that hide this one; they are painted later
    int Waits = 0;            // how many things must be painted before it
    bool IsFree = false;
    int WaitsFor = 0;       // one of them
    bool IsPassed = false;  // on the way to a ring
  };

  // First the things that need not wait, farthest first. If all wait for one another in a ring, its hindmost goes
  // first.
  void AddInOrder(std::span<const int> members, std::vector<int>& order) {
    auto isNearer = [this](int one, int other) { return _entries[one].Distance < _entries[other].Distance; };
    auto free = [&](int member) {
      _entries[member].IsFree = true;
      _free.push_back(member);
      std::ranges::push_heap(_free, isNearer);
    };
    for (int member : members)
      if (_entries[member].Waits == 0) free(member);
    for (size_t added = 0; added < members.size(); added++) {
      if (_free.empty()) free(HindmostInARing(members));
      std::ranges::pop_heap(_free, isNearer);
      order.push_back(_free.back());
      _free.pop_back();
      for (int hider : _entries[order.back()].Hiders)
        if (--_entries[hider].Waits == 0 && !_entries[hider].IsFree) free(hider);
    }
  }

  // When everything that is left waits, following each thing to the lowest one it waits for leads into a ring. Things
  // that wait for the ring but are not part of it still come later. The hindmost has the lowest order and waits for
  // none of its own, so that a floor never covers what lies on it; of several such things it is the farthest.
  int HindmostInARing(std::span<const int> members) {
    if (_waiting.empty()) {
      _waiting.assign(members.begin(), members.end());
      std::ranges::stable_sort(_waiting, std::greater(), [this](int i) { return _all[i].Order; });
    }
    std::erase_if(_waiting, [this](int i) { return _entries[i].IsFree; });
    for (int waiting : _waiting) {
      _entries[waiting].IsPassed = false;
      for (int hider : _entries[waiting].Hiders) _entries[hider].WaitsFor = waiting;  // the lowest comes last
    }
    int member = _waiting.back();
    while (!std::exchange(_entries[member].IsPassed, true)) member = _entries[member].WaitsFor;
    auto rank = [this](int i) {
      return std::tuple(_all[i].Order, -_all[_entries[i].WaitsFor].Order, -_entries[i].Distance);
    };
    int hindmost = member;
    for (int next = _entries[member].WaitsFor; next != member; next = _entries[next].WaitsFor)
      if (rank(next) < rank(hindmost)) hindmost = next;
    return hindmost;
  }

  // Compares only things that overlap on the screen.
  void FindHiders(std::span<const int> members, vec3 eye) {
    int count = static_cast<int>(members.size());
    _areas.assign((count + Count - 1) / Count, {});
    for (int i = 0; i < count; i++) {
      auto& one = _all[members[i]];
      for (int first = 0; first < i; first += Count) {
        auto& others = _areas[first / Count];
        Ints touches = others.Left <= one.Right.x && others.Right >= one.Left.x && others.Bottom <= one.Right.y &&
                       others.Top >= one.Left.y;
        for (unsigned lanes = BitsOf(touches); lanes != 0; lanes &= lanes - 1)
          Compare(members[first + std::countr_zero(lanes)], members[i], eye);
      }
      auto& own = _areas[i / Count];
      own.Left[i % Count] = one.Left.x;
      own.Bottom[i % Count] = one.Left.y;
      own.Right[i % Count] = one.Right.x;
      own.Top[i % Count] = one.Right.y;
    }
  }

  // If two lie in one plane, the later one in the tree is in front.
  void Compare(int first, int second, vec3 eye) {
    auto &one = _entries[first], &other = _entries[second];
    auto [canOne, canOther] = CanHide(_all[first], _all[second], eye);
    if (!canOne && !canOther) return;
    int higher = _all[first].Order - _all[second].Order;
    bool isOneInFront = canOne && (!canOther || higher > 0 || (higher == 0 && one.Distance < other.Distance));
    (isOneInFront ? other : one).Hiders.push_back(isOneInFront ? first : second);
    (isOneInFront ? one : other).Waits++;
  }

  struct EightAreas {  // on the screen; new ones touch nothing
    Floats Left = INFINITY, Bottom = INFINITY, Right = -INFINITY, Top = -INFINITY;
  };
  std::span<const Layered> _all;
  std::vector<Entry> _entries;  // one for each thing
  std::vector<EightAreas> _areas;
  std::vector<int> _free;
  std::vector<int> _waiting;  // in a ring or for one, the highest first
};

}  // namespace

std::vector<int> PaintOrder(std::span<const Layered> all, vec3 eye) {
  static Sorter s_sorter;
  std::vector<int> members(all.size()), order;
  order.reserve(all.size());
  std::iota(members.begin(), members.end(), 0);
  auto layerOf = [&](int i) { return std::max(all[i].Order, 0); };
  if (!std::ranges::is_sorted(members, {}, layerOf)) std::ranges::stable_sort(members, {}, layerOf);
  for (auto first = members.begin(); first != members.end();) {
    auto end = std::find_if(first, members.end(), [&](int i) { return layerOf(i) != layerOf(*first); });
    s_sorter.Sort(all, {first, end}, eye, order);
    first = end;
  }
  return order;
}

}  // namespace engine
