#pragma once

// Members of a view-model's FIELDS that no layout uses, and the reason.
struct UnboundGroup {
  std::string Class;
  std::string Members;  // separated by spaces
  std::string Reason;
};

// Declared in the tests of the feature that owns the view-model, next to its WindowWays. "BoundMembersTest.*" fails for
// any other member that no layout uses.
struct UnboundMembers {
  explicit UnboundMembers(std::vector<UnboundGroup> groups) { std::ranges::move(groups, std::back_inserter(All())); }

  static std::vector<UnboundGroup>& All() {
    static std::vector<UnboundGroup> s_groups;
    return s_groups;
  }
};
