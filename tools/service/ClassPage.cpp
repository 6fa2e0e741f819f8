/*
 * Holds the page of the virtual class as one text, with its styles and its script. Once loaded,
 * refresh() fetches the exercises from the class server and draws them for a pupil or a teacher.
 * For a teacher it then asks the application for the resources of the book, and offer() shows
 * those not given yet; giving one posts it to the server and refreshes the lists. Pressing an
 * exercise asks the application to play it. So the page talks to two sides: to the server with
 * fetch(), to the application with call().
 */
#include "service/ClassPage.h"

namespace service {

// ClassServer::page() replaces CALL_ADDRESS and USER wherever they occur, so neither word may
// appear elsewhere in capitals. USER becomes "pupil/" or "teacher/" and a code, which the script
// tests and appends to its addresses. An answer from the application comes through doCall() under
// the name "[WPVMethod]" plus the method, so a second call of a method replaces the callback of
// the first. The script reaches the elements title, given, offers and offered by their ids alone,
// and "refresh" is passed to the application as a name: renaming any of them means changing both
// places.
const char ClassPage[] = R"html(<!DOCTYPE html>
<html lang="fr">
<meta charset="utf-8">
<title>Classe virtuelle</title>
<style>
    * { box-sizing: border-box }
    body { margin: 0; font: 16px Lato, sans-serif; color: #333; background: #f0f0f0 }
    header { display: flex; align-items: center; height: 56px; padding: 0 8px; color: #fff; background: #333 }
    header h1 { flex: 1; margin: 0; font-size: 20px; text-align: center }
    header button, header span { width: 168px; color: #fff; background: none }
    main { max-width: 800px; margin: 0 auto; padding: 24px }
    h2 { height: 28px; margin: 0 0 16px; font-size: 20px; line-height: 28px }
    section { margin-bottom: 40px }
    article { margin-bottom: 8px; border-radius: 6px; background: #fff }
    .line { display: flex; align-items: center; gap: 16px; min-height: 64px; padding: 8px 24px }
    .line strong { flex: 1 }
    .line button { margin-right: -14px }
    .pupils { display: flex; flex-wrap: wrap; gap: 8px; padding: 0 24px 16px }
    .hint { color: #666 }
    button { min-height: 44px; padding: 0 16px; border: 0; border-radius: 6px; font: inherit; color: #333;
        background: #f0f0f0 }
    button:active { color: #fff; background: #ff9c00 }
    .done { color: #fff; background: #333 }
    .main { width: 136px; color: #fff; background: #e5005b }
</style>
<header>
    <button onclick="call('closeWebView')">Retour au livre</button>
    <h1>Classe virtuelle</h1>
    <span></span>
</header>
<main>
    <section><h2 id="title"></h2><div id="given"></div></section>
    <section id="offers" hidden><h2>À donner</h2><div id="offered"></div></section>
</main>
<script>
const user = "USER", isTeacher = user.startsWith("teacher");
const callbacks = {};

// Both ways, a message is the Base64 of { method, arguments, callBack }.
function send(message) {
    const bytes = new TextEncoder().encode(JSON.stringify(message));
    location.href = "CALL_ADDRESS" + btoa(String.fromCharCode(...bytes));
}
function call(method, callback, ...args) {
    const message = { method, arguments: args };
    if (callback)
        callbacks[message.callBack = "[WPVMethod]" + method] = callback;
    send(message);
}
window.WebPaneBridge = {
    doCall(text) {
        const message = JSON.parse(atob(text));
        const result = (callbacks[message.method] ?? window[message.method])(...message.arguments);
        if (message.callBack)
            send({ method: message.callBack, arguments: [result] });
    },
};

function make(parent, kind, text = "", look = "") {
    const made = parent.appendChild(document.createElement(kind));
    made.textContent = text;
    made.className = look;
    return made;
}
function show(parent, exercise, state, label, act) {
    const article = make(parent, "article"), line = make(article, "div", "", "line");
    make(line, "strong", exercise.title);
    make(line, "span", state, "hint");
    if (label)
        make(line, "button", label, "main").onclick = act;
    return article;
}
// The page is back, with new lists, once the exercise is closed.
function play(code, pupil) {
    const asked = pupil ? { resource_id: code, user_id: pupil, classroom_id: 1 } : { resource_id: code };
    call("playResource", (isThere) => isThere && call("hideWebView", null, "refresh"), asked);
}

async function refresh() {
    const exercises = await (await fetch("/virtual_class/list/" + user)).json();
    title.textContent = isTeacher ? "Exercices donnés" : "Mes exercices";
    given.replaceChildren();
    for (const exercise of exercises) {
        const done = exercise.pupils.filter((pupil) => pupil.isDone).length;
        if (!isTeacher) {
            show(given, exercise, done ? "Rendu" : "À faire", done ? "Revoir" : "Commencer", () => play(exercise.code));
            continue;
        }
        const article = show(given, exercise, `Rendu : ${done} sur ${exercise.pupils.length}`);
        const pupils = make(article, "div", "", "pupils");
        for (const pupil of exercise.pupils)
            make(pupils, "button", pupil.name, pupil.isDone ? "done" : "").onclick
                = () => play(exercise.code, pupil.id);
    }
    if (!exercises.length)
        make(given, "p", isTeacher ? "Aucun exercice donné." : "Rien à faire pour le moment.", "hint");
    if (isTeacher)
        call("getBookResources", (text) => offer(JSON.parse(text), exercises.map((exercise) => exercise.code)));
}
function offer(resources, codes) {
    offers.hidden = false;
    offered.replaceChildren();
    const others = resources.filter((resource) => !codes.includes(resource.id));
    for (const resource of others)
        show(offered, resource, "", "Donner", async () => {
            await fetch("/virtual_class/give/" + user, { method: "POST", body: JSON.stringify(resource) });
            refresh();
        });
    if (!others.length)
        make(offered, "p", "Dans le livre, mettez des exercices de côté dans le tiroir : ils apparaîtront ici.", "hint");
}
refresh();
</script>
</html>
)html";

} // namespace service
