/// Reads one file of a template or a scene.
#pragma once
#include "tools/content/draft.h"

namespace Content {

// Build hands the finished tree over in a unique_ptr, so the caller owns it. The builder itself
// keeps only references and one bare pointer.
class DraftBuilder {
public:
  // Stores the three references as they are, so all of them must outlive the builder.
  DraftBuilder(Sources& sources, Drafts& drafts, Source& source) : sources(sources), drafts(drafts), source(source) {}
  std::unique_ptr<DraftNode> Build();

private:
  // One object of the file
  std::unique_ptr<DraftNode> BuildChild(const Value& value);
  std::unique_ptr<DraftNode> Extend(const DraftNode* base, const Value& where);
  std::unique_ptr<DraftNode> CopyOf(const std::string& className, const Value& content);
  void Apply(DraftNode& node, const Value& table);
  bool SetProperty(DraftNode& node, const std::string& name, const Value& value);

  void AddChildren(DraftNode& node, const Value& list);
  void ChangeChild(DraftNode& parent, const Value& value, size_t inherited);
  void AddComponents(DraftNode& node, const Value& list);
  void SetFields(DraftComponent& component, const Value& fields);
  void Remove(DraftNode& node, const Value& list);

  // Parameters
  void SetParameter(DraftNode& node, const std::string& name, const Value& value, const DraftNode& writtenIn);
  void Choose(DraftNode& node, const std::string& name, const Value& choices, const Value& value);
  // A fresh Target points at nothing: `what` is None and both pointers are null. The pointers do
  // not own what they point at.
  struct Target {
    enum { None, Children, Property, Parameter, Enabled, Field } what = None;
    DraftNode* node = nullptr;
    std::vector<std::string> names;
    DraftComponent* component = nullptr;
  };
  Target FindTarget(DraftNode& node, std::vector<std::string> parts, const Value& where);
  // Takes `writtenIn` beside `node` because the two can differ: the encoder resolves object names
  // in a setting with both its owner and the node it was written in.
  void SetTarget(DraftNode& node, const Value& where, const Value& value, const DraftNode& writtenIn);
  void CheckTarget(DraftNode& node, const Value& target);
  void CheckParameters(DraftNode& node, const Value& table);

  Sources& sources;
  Drafts& drafts;
  Source& source;
  // Does not own the node and does not keep it alive.
  const DraftNode* top = nullptr;
};

}  // namespace Content
