#pragma once

#include "platform/core/error.h"
#include "platform/core/text.h"

#include <QHash>

#include <concepts>
#include <memory>
#include <vector>

namespace core {

// Items in order, counted from 1, each with an optional key in any letter case. A position or key
// that does not exist is error 5, a key that exists already error 457. The current item may be
// removed while iterating.
template<class Type>
class Collection {
    struct Entry {
        Type item;
        QString key; // as given; empty without one
        quint64 serial;
    };
    using Entries = std::vector<std::unique_ptr<Entry>>;

    template<class Item>
    class Iterator {
    public:
        using difference_type = std::ptrdiff_t;
        using value_type = Type;

        Iterator() = default;
        Iterator(const Entries *entries, std::size_t at) : entries_(entries), at_(at) { note(); }
        Item &operator*() const { return (*entries_)[at_]->item; }
        Item *operator->() const { return &**this; }
        Iterator &operator++()
        {
            if (at_ < entries_->size() && (*entries_)[at_]->serial == serial_)
                ++at_;
            note();
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(std::default_sentinel_t) const { return at_ >= entries_->size(); }

    private:
        void note() { serial_ = at_ < entries_->size() ? (*entries_)[at_]->serial : 0; }

        const Entries *entries_ = nullptr;
        std::size_t at_ = 0;
        quint64 serial_ = 0;
    };

public:
    Collection() = default;
    Collection(Collection &&) noexcept = default;
    Collection &operator=(Collection &&) noexcept = default;
    Collection(const Collection &other)
    {
        for (const auto &entry : other.entries_)
            insertAt(entries_.size(), entry->item, entry->key);
    }
    Collection &operator=(const Collection &other)
    {
        Collection copy(other);
        return *this = std::move(copy);
    }

    int count() const { return static_cast<int>(entries_.size()); }
    bool isEmpty() const { return entries_.empty(); }
    bool contains(const QString &key) const { return byKey_.contains(upper(key)); }

    // The key of the item at a position, as it was given; empty without one.
    const QString &key(int position) const { return entries_[index(position)]->key; }

    // The position of the item with this key; 0 without one.
    int position(const QString &key) const
    {
        return contains(key) ? static_cast<int>(index(key)) + 1 : 0;
    }

    void add(Type item, const QString &key = {})
    {
        insertAt(entries_.size(), std::move(item), key);
    }
    void insertBefore(int position, Type item, const QString &key = {})
    {
        insertAt(index(position), std::move(item), key);
    }
    void insertBefore(const QString &position, Type item, const QString &key = {})
    {
        insertAt(index(position), std::move(item), key);
    }

    Type &operator[](int position) { return entries_[index(position)]->item; }
    const Type &operator[](int position) const { return entries_[index(position)]->item; }
    Type &operator[](const QString &key) { return entry(key)->item; }
    const Type &operator[](const QString &key) const { return entry(key)->item; }

    // The item with this key, or none.
    Type *find(const QString &key)
    {
        Entry *found = byKey_.value(upper(key));
        return found ? &found->item : nullptr;
    }
    const Type *find(const QString &key) const
    {
        const Entry *found = byKey_.value(upper(key));
        return found ? &found->item : nullptr;
    }

    void remove(int position) { removeAt(index(position)); }
    void remove(const QString &key) { removeAt(index(key)); }
    void clear()
    {
        byKey_.clear();
        entries_.clear();
    }

    auto begin() { return Iterator<Type>(&entries_, 0); }
    auto begin() const { return Iterator<const Type>(&entries_, 0); }
    std::default_sentinel_t end() const { return {}; }

private:
    std::size_t index(int position) const
    {
        if (position < 1 || position > count())
            throw Error::keyNotFound(QString::number(position));
        return static_cast<std::size_t>(position - 1);
    }
    std::size_t index(const QString &key) const
    {
        const Entry *wanted = entry(key);
        std::size_t at = 0;
        while (entries_[at].get() != wanted)
            ++at;
        return at;
    }
    Entry *entry(const QString &key) const
    {
        Entry *found = byKey_.value(upper(key));
        if (!found)
            throw Error::keyNotFound(key);
        return found;
    }
    void insertAt(std::size_t at, Type item, const QString &key)
    {
        if (!key.isEmpty() && contains(key))
            throw Error::keyExists(key);
        auto added = std::make_unique<Entry>(Entry{std::move(item), key, ++lastSerial_});
        if (!key.isEmpty())
            byKey_.insert(upper(key), added.get());
        entries_.insert(entries_.begin() + static_cast<std::ptrdiff_t>(at), std::move(added));
    }
    void removeAt(std::size_t at)
    {
        byKey_.remove(upper(entries_[at]->key));
        entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(at));
    }

    Entries entries_;
    QHash<QString, Entry *> byKey_;
    quint64 lastSerial_ = 0;
};

} // namespace core
