#pragma once

// A condition that content files can use, such as "the game is initialised". The arguments depend on the caller.
class ConditionSO : public Component {
 public:
  using Arguments = std::vector<std::any>;

  bool InvertedEvaluation = false;

  bool IsMet(const Arguments& args) { return IsMetInternal(args) != InvertedEvaluation; }

 protected:
  virtual bool IsMetInternal(const Arguments& args) = 0;
};

ENUM(CheckConditionType, And, Or)

// Combines the conditions of the objects directly below it.
class ConditionSOCollection : public ConditionSO {
 public:
  ::CheckConditionType CheckConditionType = ::CheckConditionType::And;

 protected:
  bool IsMetInternal(const Arguments& args) override;
};
