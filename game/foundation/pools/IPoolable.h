#pragma once

// A component of a pooled object that wants to know when it is used again.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    virtual void OnRetrievedFromPool() = 0;  // taken out and in its place
    virtual void OnReturnedToPool() = 0;     // about to be reset
};
