/*
 * Keeps the values of all live handles in a linked list with the newest in front, so that the
 * owner's state can follow from what is still asked for. CreateAutoRelease pushes a value and
 * gives the handle its list node; disposing the handle unlinks that node wherever it stands, so
 * releases may come in any order. Both ways end in UpdateAfter, which lets the post-update action
 * read the changed list. A generation number, stamped on each handle, makes handles from before a
 * clearing harmless.
 */
#pragma once

#include <functional>

#include "framework/pooling/AutoReleaseObject.h"
#include "framework/pooling/CachedEnumerator.h"
#include "framework/pooling/ValidationAdapter.h"

namespace game {

// One pushed value, as its handle carries it.
template <class T>
class AutoReleaseStackNode {
public:
    using NodeRef = typename platform::LinkedList<T>::NodeRef;
    explicit AutoReleaseStackNode(NodeRef node) : _node(std::move(node)) {}

    const NodeRef& Node() const { return _node; }
    const T& Value() const { return _node->Value; }

private:
    NodeRef _node;
};

// Remembers what each live handle asks for, newest first. After every push and release the post-update action
// gets the value concerned and works out the owner's effective state from what is still live. Make it with
// std::make_shared.
template <class T>
class AutoReleaseStackProvider : public IAutoReleaseProvider<AutoReleaseStackNode<T>>,
                                 public std::enable_shared_from_this<AutoReleaseStackProvider<T>> {
public:
    using NodeRef = typename platform::LinkedList<T>::NodeRef;
    using Action = std::function<void(const T&)>;
    using PostUpdate = std::function<void(const T&, AutoReleaseStackProvider&)>;
    using Handle = std::shared_ptr<AutoReleaseObject<AutoReleaseStackNode<T>>>;

    explicit AutoReleaseStackProvider(Validation validation, Action createAction = nullptr,
                                      Action disposeAction = nullptr, PostUpdate postUpdateAction = nullptr)
        : _validation(std::move(validation)),
          _createAction(std::move(createAction)),
          _disposeAction(std::move(disposeAction)),
          _postUpdateAction(std::move(postUpdateAction)) {}

    bool IsValid() const { return _validation.IsValid(); }
    int Generation() const { return _generation; }
    int NodeCount() const { return _linkedList.Count(); }
    const NodeRef& FirstNode() const { return _linkedList.First(); }  // the newest
    NodeRef LastNode() const { return _linkedList.Last(); }

    // With an empty list the result is false and outValue is set to T(), so the caller's earlier
    // value is overwritten either way.
    bool TryGetFirstValue(T& outValue) const { return TryGet(FirstNode(), outValue); }
    bool TryGetLastValue(T& outValue) const { return TryGet(LastNode(), outValue); }
    // The getter receives the address of the list and not a copy, so use it while the provider is
    // alive.
    auto CachedEnumerateValue() const {
        return CachedLinkedListEnumeratorGetter<T>(&_linkedList);
    }  // newest first
    auto CachedEnumerateReverseValue() const {
        return CachedLinkedListEnumeratorGetter<T>(&_linkedList, true);
    }

    [[nodiscard]] virtual Handle CreateAutoRelease(T value) {
        auto kept = this->shared_from_this();  // an action may end the owner
        OnCreate(value);
        Run(_createAction, value);
        // The create action has run before this and sees the list without the new value; the
        // post-update action runs after it and finds the value in front. Pushing 3 and then 5
        // gives 5, 3; releasing the 3 leaves 5 in front, and releasing the 5 as well leaves
        // nothing.
        const auto node = _linkedList.AddFirst(value);
        UpdateAfter(value);
        return std::make_shared<AutoReleaseObject<AutoReleaseStackNode<T>>>(std::move(kept), _generation,
                                                                            AutoReleaseStackNode<T>(node));
    }

    // Empties the stack without any action; the owner restores its state itself.
    virtual void IncrementGeneration() {
        // Old handles still hold their nodes, but their stamp no longer matches, so disposing them
        // neither runs an action nor touches the new list.
        ++_generation;
        _linkedList.Clear();
        OnIncrementGeneration();
    }
    virtual void Invalidate() {
        // The actions go first, so nothing that follows can run them. Values can still be pushed
        // and released afterwards; the list just keeps track of them.
        _createAction = _disposeAction = nullptr;
        _postUpdateAction = nullptr;
        IncrementGeneration();
        OnInvalidate();
    }

protected:
    virtual void OnIncrementGeneration() {}
    virtual void OnInvalidate() {}
    // The hooks are called directly, before the matching action, and don't depend on the
    // validation.
    virtual void OnCreate(const T& value) {}
    virtual void OnDispose(const T& value) {}
    virtual void OnPostUpdate(const T& value) {}

    virtual void OnValidDisposeObject(AutoReleaseObject<AutoReleaseStackNode<T>>& autoRelease) {
        // A reference of its own, because the value is still read through the node after it has
        // left the list.
        const auto node = autoRelease.Value().Node();
        OnDispose(node->Value);
        Run(_disposeAction, node->Value);
        if (node->List() != &_linkedList) return;  // the action began a new generation
        _linkedList.Unlink(node);
        UpdateAfter(node->Value);
    }

private:
    void OnDisposeObject(AutoReleaseObject<AutoReleaseStackNode<T>>& autoRelease) override {
        if (autoRelease.Generation() == _generation) OnValidDisposeObject(autoRelease);
    }
    void Run(const Action& action, const T& value) {
        if (!action || !IsValid()) return;
        // Runs a copy, because the action may call Invalidate, which would clear the stored
        // function in the middle of its own call.
        const auto running = action;
        running(value);
    }
    // The value is the one just pushed or released, which need not be the one now in effect; the
    // action finds that through the provider it is given.
    void UpdateAfter(const T& value) {
        OnPostUpdate(value);
        if (!_postUpdateAction || !IsValid()) return;
        const auto running = _postUpdateAction;
        running(value, *this);
    }
    static bool TryGet(const NodeRef& node, T& outValue) {
        outValue = node ? node->Value : T();
        return node != nullptr;
    }

    int _generation = 0;
    Validation _validation;
    Action _createAction;
    Action _disposeAction;
    PostUpdate _postUpdateAction;
    // Holds values of the current generation alone, since each increment clears it.
    platform::LinkedList<T> _linkedList;
};

}  // namespace game
