#pragma once

namespace runtime {

class View;

// One update of a view and all below it: three passes over what is marked, then the reports.
class ViewUpdate {
public:
    explicit ViewUpdate(View& root)
        : _root(root)
    {
    }
    void run();

private:
    bool hasWork() const;

    static void commit(View& view);
    static void measure(View& view);
    static void measureNow(View& view);
    static void arrange(View& view);
    static void report(View& view);

    static bool take(View& view, unsigned char mark); // whether it was marked; it is no longer
    template <class Pass>
    static void passBelow(View& view, unsigned char mark, Pass pass);

    View& _root;
};

} // namespace runtime
