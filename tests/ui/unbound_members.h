#pragma once

// Members of a view-model's FIELDS that no layout uses, and why that is right.
struct UnboundGroup {
  std::string Class;
  std::string Members;  // with blanks between them
  std::string Reason;
};

// Stands in the tests of the feature that has the view-model, beside its WindowWays. Any other member that no layout
// uses fails "BoundMembersTest.*".
struct UnboundMembers {
  explicit UnboundMembers(std::vector<UnboundGroup> groups) { std::ranges::move(groups, std::back_inserter(All())); }

  static std::vector<UnboundGroup>& All() {
    static std::vector<UnboundGroup> s_groups;
    return s_groups;
  }
};
