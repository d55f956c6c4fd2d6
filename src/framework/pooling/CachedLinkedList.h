#pragma once

#include <vector>

#include "platform/collection/LinkedList.h"

namespace game {

// A doubly linked list that keeps its removed nodes for later: one whose length rises and falls stops
// allocating. A node that was removed belongs to the list's pool, so its holder lets go of it in the same
// step.
template <class T>
class CachedLinkedList {
public:
    using List = platform::LinkedList<T>;
    using NodeRef = typename List::NodeRef;
    using value_type = T;

    CachedLinkedList() = default;
    template <class Values>
    explicit CachedLinkedList(const Values& collection) {
        for (const auto& value : collection) _list.AddLast(value);
    }

    int Count() const { return _list.Count(); }
    const NodeRef& First() const { return _list.First(); }
    NodeRef Last() const { return _list.Last(); }
    const List& InternalList() const { return _list; }
    List& InternalList() { return _list; }

    NodeRef AddFirst(T value) {
        auto node = GetNewNode(std::move(value));
        _list.LinkFirst(node);
        return node;
    }
    NodeRef AddLast(T value) {
        auto node = GetNewNode(std::move(value));
        _list.LinkLast(node);
        return node;
    }
    NodeRef AddAfter(const NodeRef& node, T value) { return _list.AddAfter(node, std::move(value)); }
    NodeRef AddBefore(const NodeRef& node, T value) { return _list.AddBefore(node, std::move(value)); }
    // The caller's own, unlinked nodes.
    void AddFirst(const NodeRef& node) { _list.LinkFirst(node); }
    void AddLast(const NodeRef& node) { _list.LinkLast(node); }
    void AddAfter(const NodeRef& node, const NodeRef& newNode) { _list.LinkAfter(node, newNode); }
    void AddBefore(const NodeRef& node, const NodeRef& newNode) { _list.LinkBefore(node, newNode); }

    void Remove(const NodeRef& node) { ReturnNode(_list.Unlink(node)); }
    bool Remove(const T& value) {
        const auto node = _list.Find(value);
        if (node) Remove(node);
        return node != nullptr;
    }
    void RemoveFirst() {
        if (First()) Remove(First());
    }
    void RemoveLast() {
        if (First()) Remove(Last());
    }
    // What the values' end sets off finds the list empty.
    void Clear() {
        auto i = _nodeStack.size();
        for (auto node = First(); node; node = node->Next()) _nodeStack.push_back(node);
        _list.Clear();
        for (; i < _nodeStack.size(); ++i) {
            [[maybe_unused]] const T last = std::exchange(_nodeStack[i]->Value, T());
        }
    }

    bool Contains(const T& value) const { return _list.Contains(value); }
    NodeRef Find(const T& value) const { return _list.Find(value); }
    NodeRef FindLast(const T& value) const { return _list.FindLast(value); }

    void CopyTo(std::vector<T>& array, int index) const {
        if (index < 0 || static_cast<size_t>(index) + Count() > array.size()) {
            throw platform::ArgumentException("The list has no room in the array");
        }
        for (const auto& value : _list) array[index++] = value;
    }

    // The node must be unlinked and is the pool's from now on.
    void ReturnNode(NodeRef node) {
        node->Value = T();
        _nodeStack.push_back(std::move(node));
    }

    // From first to last; a step after a change throws InvalidOperationException.
    auto begin() const { return _list.begin(); }
    auto end() const { return _list.end(); }
    size_t size() const { return _list.size(); }

protected:
    NodeRef GetNewNode(T value) {
        if (_nodeStack.empty()) return std::make_shared<typename List::Node>(std::move(value));
        auto node = std::move(_nodeStack.back());
        _nodeStack.pop_back();
        node->Value = std::move(value);
        return node;
    }

private:
    List _list;
    std::vector<NodeRef> _nodeStack;
};

}  // namespace game
